import type { CompanyRole } from '#core/records/person.ts';

const BADGES: { readonly [Role in CompanyRole]: readonly [text: string, look: string] } = {
  user: ['USER', 'badge-success'],
  admin: ['ADMIN', 'badge-danger'],
  worker: ['VENDOR', 'badge-primary'],
  guest_user: ['GUEST USER', 'badge-warning'],
};

/** What somebody may do; a dash for a role that isn't known here. */
export function RoleBadge({ role }: { readonly role: CompanyRole | undefined }) {
  const [text, look] = (role && BADGES[role]) ?? ['—', ''];
  return <span className={look ? `tlm-badge ${look}` : 'text-ink-3'}>{text}</span>;
}
