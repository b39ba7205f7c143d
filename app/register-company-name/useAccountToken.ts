import { useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { confirmAccount } from '#components/entry/confirmAccount.ts';
import { returnFromGoogle } from '#components/entry/googleSignIn.ts';

interface Account {
  readonly token: string;
  /** Whether the person came here by way of Google, or has said that it is theirs. */
  readonly isOwn: boolean;
}

/**
 * The token of the new account, once it is known to be the person's own. It is taken out of the address, where others could
 * read it; a page that is loaded again still has it. Null: nothing was begun that could be ended here.
 */
export function useAccountToken(): string | undefined | null {
  const { key, pathname, search, state } = useLocation();
  const navigate = useNavigate();
  const account = state as Account | null;
  const handled = useRef<string>(undefined);

  const take = useEffectEvent(async () => {
    if (handled.current === key) return; // React may run effects twice
    handled.current = key;
    const query = new URLSearchParams(search);
    const token = query.get('auth_token');
    query.delete('auth_token');
    const keep = (kept: Account) => navigate({ pathname, search: String(query) }, { replace: true, state: kept });

    if (token !== null) await keep({ token, isOwn: returnFromGoogle() !== undefined });
    else if (account?.isOwn !== false) return;
    else if (await confirmAccount({ name: query.get('name') ?? '' })) await keep({ ...account, isOwn: true });
    else await navigate('/', { replace: true });
  });
  useEffect(() => void take(), [key]);
  if (!account && !new URLSearchParams(search).has('auth_token')) return null;
  return account?.isOwn ? account.token : undefined;
}
