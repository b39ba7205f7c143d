import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';

interface MailedLink {
  /** Proves that the mail reached the person. */
  readonly token: string;
  readonly email: string;
}

/**
 * What a link in a mail carries. The address is cleaned of it at once, so that nobody reads the token there or copies it;
 * a page that is loaded again still has it.
 */
export function useMailedLink(): MailedLink {
  const { pathname, search, state } = useLocation();
  const navigate = useNavigate();
  const query = new URLSearchParams(search);
  const isInAddress = query.has('token');
  const kept = state as Partial<MailedLink> | null;
  const token = query.get('token') ?? kept?.token ?? '';
  const email = query.get('email') ?? kept?.email ?? '';

  useEffect(() => {
    if (isInAddress) void navigate(pathname, { replace: true, state: { token, email } });
  }, [isInAddress, navigate, pathname, token, email]);
  return { token, email };
}
