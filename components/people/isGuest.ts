import type { CompanyUser } from '#core/records/person.ts';

/** Somebody from a client's side. */
export const isGuest = ({ user_role, is_client_user }: Pick<CompanyUser, 'user_role' | 'is_client_user'>) =>
  user_role === 'guest_user' || is_client_user;
