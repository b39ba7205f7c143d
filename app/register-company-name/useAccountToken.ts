import { useEffect } from 'react';
import { useSearchParams } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';

const KEPT_AS = 'newAccountToken';

/**
 * Takes the token of the new account out of the address, where others could read it. The tab keeps it until somebody
 * signs in, so that the page can be loaded again. Returns the function that reads it.
 */
export function useAccountToken(): () => string {
  const token = useSearchParams()[0].get('auth_token');
  useEffect(() => {
    if (token === null) return;
    sessionStorage.setItem(KEPT_AS, token);
    replaceQuery((query) => query.delete('auth_token'));
  }, [token]);
  return () => sessionStorage.getItem(KEPT_AS) ?? '';
}
