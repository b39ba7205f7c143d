import { createContext, useContext, useState } from 'react';

/** What is wrong with a form, by the names of its fields. Of several messages the first is shown. */
export type FieldErrors = Readonly<Record<string, string | readonly string[] | undefined>>;

export const FieldErrorsContext = createContext<FieldErrors>({});

export function firstMessage(messages: FieldErrors[string]): string | undefined {
  return typeof messages === 'string' ? messages : messages?.[0];
}

/** What is wrong with a field, until its value changes. A form that is emptied once it was sent doesn't bring it back. */
export function useFieldError(name: string, value: unknown): string | undefined {
  const errors = useContext(FieldErrorsContext);
  const [refused, setRefused] = useState({ errors, value, isOver: false });
  const isOver = refused.isOver || !Object.is(refused.value, value);
  if (refused.errors !== errors) setRefused({ errors, value, isOver: false });
  else if (isOver !== refused.isOver) setRefused({ ...refused, isOver });
  return isOver ? undefined : firstMessage(errors[name]);
}
