import { counted } from '#core/lib/counted.ts';
import type { CompanyRole, InviteReport } from '#core/records/person.ts';

/** Somebody about to be invited, as typed. */
export interface Invitee {
  readonly email: string;
  readonly name: string;
  readonly user_role: CompanyRole;
}

/** An address, alone or with the name that goes with it. */
export type KnownAddress = string | { readonly email?: string | null; readonly name?: string | null };

export const NO_ADDRESS = 'Enter an address, or empty this row.';

export const BLANK_INVITEE: Invitee = { email: '', name: '', user_role: 'user' };

/** Each address once, the first as it was written. */
export function toInvitees(known: readonly KnownAddress[]): Invitee[] {
  const byAddress = new Map<string, Invitee>();
  for (const entry of known) {
    const { email, name } = typeof entry === 'string' ? { email: entry, name: '' } : entry;
    const address = email?.trim();
    if (!address || byAddress.has(address.toLowerCase())) continue;
    byAddress.set(address.toLowerCase(), { ...BLANK_INVITEE, email: address, name: name ?? '' });
  }
  return [...byAddress.values()];
}

/** Somebody was begun, but there is no address to write to. */
export function lacksAddress(invitee: Invitee): boolean {
  return (invitee.email.trim() !== '' || invitee.name.trim() !== '') && !canBeInvited(invitee);
}

export function canBeInvited({ email }: Pick<Invitee, 'email'>): boolean {
  return email.includes('@');
}

/** "3 invited, 1 already in company" */
export function countInvites({ invited, skipped_existing, invalid, failed }: InviteReport['totals']): string {
  const counts = [
    invited && `${invited} invited`,
    skipped_existing && `${skipped_existing} already in company`,
    invalid && `${invalid} invalid`,
    failed && `${failed} failed`,
  ];
  return counts.filter(Boolean).join(', ') || 'Nothing to invite.';
}

/** What the sender needs to know, in sentences. */
export function describeInvites({ invited = 0, skipped_existing = 0, failed = 0 }: InviteReport['totals']): string {
  return [
    `${counted(invited, 'invite')} sent.`,
    skipped_existing > 0 && `${skipped_existing} skipped (already in company).`,
    failed > 0 && `${failed} failed — invite rows created but email send failed; use the Re-send action on /users.`,
  ]
    .filter(Boolean)
    .join(' ');
}
