/*
 * Lets owners invite people into their company, one at a time or as a list. Both routes first ask
 * refusalOf whether an address and role can be invited. Then noteInvite writes the row into
 * records.invites, and mailInvitation picks the letter and sends it. A row for the same address in
 * the company is replaced rather than doubled, so its link stays the same. The single route throws
 * at a refusal, while the list route reports it beside the other results.
 */
import type { CompanyRole, PendingInvite } from '#core/records/person.ts';
import { guestInvitation, memberInvitation, teamInvitation } from '../../accountMails.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken } from '../../passwords.ts';
import { nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import { visibleProjects } from '../projects/projects.ts';
import { findAccount, isOneAddress, readAddress } from './accounts.ts';
import { describeColleague, findColleague } from './findColleague.ts';
import type { InviteRow } from './invitationRecords.ts';
import type { CompanyUserRow } from './peopleRecords.ts';

/**
 * Typed as unknown so that includes accepts whatever a page sent, while satisfies still checks the
 * names. As 'worker' is missing, the list route answers it with "There is no such role."; the
 * single route has its own message for it.
 */
const INVITED_ROLES: readonly unknown[] = ['user', 'admin', 'guest_user'] satisfies CompanyRole[];

export const invitations: Routes = {
  // A page that got no answer sends the same invitation again, which is known by its token. What was corrected since holds.
  'POST invite': {
    for: 'owners',
    needs: ['email'],
    names: ['name'],
    answer(call) {
      const { records, me, sent } = call;
      if (sent.user_role === 'worker')
        throw invalid({ user_role: ["Vendors never sign in, so they can't be invited."] });
      const refusal = refusalOf(sent, call);
      if (refusal) throw invalid({ email: [refusal.message] });
      // Company, token and address all have to match. Then the row is only written again with the
      // corrected name, role or color, and no second mail goes out.
      const isSent = records.invites.some(
        (row) =>
          row.company_id === me.company_id &&
          row.token === sent.token &&
          readAddress(row.email) === readAddress(sent.email),
      );
      return { invite: inviteRecord(isSent ? noteInvite(sent, call) : invite(sent, call)) };
    },
  },

  'POST invites/bulk': {
    for: 'owners',
    names: ['invites.name'],
    answer(call) {
      const rows = call.sent.invites;
      if (!Array.isArray(rows) || rows.length === 0) throw new Refusal(422, 'Add at least one email.');
      // Rows are handled one after the other, and a refused one doesn't stop the rest. If an
      // address is listed twice, the second row finds the invitation that the first has just
      // written, keeps its link and mails it again.
      const results = rows.map((row: InvitedPerson | null): InviteResult => {
        // A null row is judged like one without any fields. Only rows that pass get further, which
        // is why row! holds below.
        const refusal = refusalOf(row ?? {}, call);
        if (refusal) return refusal;
        // After refusalOf, a colleague who is still found here can only be a guest about to be
        // raised, so the message fits them.
        const guest = findColleague(row!.email, call);
        return {
          email: invite(row!, call).email,
          status: 'invited',
          ...(guest && { message: `${guest.name} is a guest user until they accept, then a member of your team.` }),
        };
      });
      const count = (status: InviteResult['status']) => results.filter((result) => result.status === status).length;
      return {
        totals: {
          invited: count('invited'),
          skipped_existing: count('skipped_existing'),
          invalid: count('invalid'),
          failed: 0, // mails always reach the outbox
        },
        results,
      };
    },
  },
};

interface InvitedPerson {
  readonly email?: unknown;
  readonly name?: unknown;
  readonly user_role?: unknown;
  readonly color?: unknown;
  readonly token?: unknown;
  readonly project_ids?: unknown;
}

interface InviteResult {
  readonly email: string;
  readonly status: 'invited' | 'skipped_existing' | 'invalid';
  readonly message?: string;
}

/** Why somebody can't be invited; none if they can. */
function refusalOf(
  { email: typed, user_role = 'user' }: InvitedPerson,
  call: Call,
): (InviteResult & { readonly message: string }) | undefined {
  // Only a missing role becomes 'user' by the default above; null stays null and is refused as
  // unknown.
  const email = line(typed) ?? '';
  if (!isOneAddress(email)) return { email, status: 'invalid', message: 'This is no e-mail address.' };
  if (!INVITED_ROLES.includes(user_role)) return { email, status: 'invalid', message: 'There is no such role.' };
  const colleague = findColleague(email, call);
  return colleague && !canBeRaised(colleague, email, user_role, call)
    ? { email, status: 'skipped_existing', message: describeColleague(colleague) }
    : undefined;
}

/** A guest can be invited into the team, by the address that signs them in: their account is asked for there. */
const canBeRaised = (member: CompanyUserRow, email: string, role: unknown, { records }: Call): boolean =>
  member.user_role === 'guest_user' &&
  member.status === 'active' &&
  role !== 'guest_user' &&
  findAccount(records, email)?.id === member.user_id;

function invite(person: InvitedPerson, call: Call): InviteRow {
  const invited = noteInvite(person, call);
  mailInvitation(invited, call);
  return invited;
}

/**
 * Also used to mail an invitation again. An invitation with a client_id gets the guest letter.
 * Without one, somebody who is a guest user here already gets the team letter, and everybody else
 * the member letter. The inviter named is whoever makes this request, not the row's invited_by.
 */
export function mailInvitation(invited: InviteRow, call: Call): void {
  const { records, me, mail } = call;
  const company = records.companies.find((row) => row.id === me.company_id)!.name;
  const isGuest = findColleague(invited.email, call)?.user_role === 'guest_user';
  const toTeam = isGuest ? teamInvitation : memberInvitation;
  const letter = invited.client_id === null ? toTeam : guestInvitation;
  mail(letter({ ...invited, inviter: me.name, company }));
}

/**
 * Expects an address that refusalOf has let through, or line could give null here. Order matters
 * in the new row: what stands before ...former (id, token, client_id) is kept from the earlier
 * invitation, and what stands after it is set anew.
 */
function noteInvite(person: InvitedPerson, call: Call): InviteRow {
  const { records, me, clock } = call;
  const email = line(person.email)!;
  // Asked again, somebody gets the same link once more, so that neither mail leads nowhere.
  const former = records.invites.find(
    (row) =>
      row.company_id === me.company_id && row.client_id === null && readAddress(row.email) === readAddress(email),
  );
  const open = visibleProjects(call).map(({ id }) => id);
  // Takes a single id as well as a list, and drops what the inviter can't see: with 'a' and 'b'
  // sent and only 'b' visible, ['b'] is left. If nothing is left, null is stored. If the field
  // wasn't sent at all, the former choice stays.
  const chosen = [person.project_ids ?? []].flat().filter((id): id is string => open.includes(id as string));
  const invited: InviteRow = {
    id: nextId(records.invites),
    company_id: me.company_id,
    token: line(person.token) ?? newToken(),
    client_id: null,
    ...former,
    color: line(person.color) ?? former?.color ?? null,
    project_ids: person.project_ids === undefined ? (former?.project_ids ?? null) : chosen.length > 0 ? chosen : null,
    email,
    name: line(person.name) ?? former?.name ?? null,
    user_role: (person.user_role ?? 'user') as CompanyRole,
    invited_by: me.id,
    created_at: serverTime(clock.now()),
  };
  // Without a former row the filter keeps everything, and the new row is simply added at the end.
  records.invites = [...records.invites.filter((row) => row !== former), invited];
  return invited;
}

const inviteRecord = ({ id, name, email, user_role }: InviteRow): PendingInvite => ({ id, name, email, user_role });
