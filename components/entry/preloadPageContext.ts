import { createContext } from 'react';
import type { UserData } from '#core/records/person.ts';

/** Fetches the code of the page that a person will see at an address. */
export const PreloadPageContext = createContext<(address: string, session: UserData) => Promise<void>>(async () => {});
