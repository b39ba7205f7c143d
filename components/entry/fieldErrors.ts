import { createContext } from 'react';

/** What is wrong with the fields of a form, by their names; of several messages the first is shown. */
export type FieldErrors = Readonly<Record<string, string | readonly string[] | undefined>>;

export const FieldErrorsContext = createContext<FieldErrors>({});
