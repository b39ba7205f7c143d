import type { PendingInvite } from '#core/records/person.ts';
import { claimInvitation, guestInvitation, memberInvitation, passwordReset } from '../../accountMails.ts';
import type { Mail } from '../../call.ts';
import type { DemoDays } from '../../demoDays.ts';
import { AGENCY, clientId, projectId, who } from '../../demoIds.ts';

/** Somebody asked to join a company, as a member or as the guest of one of its clients. */
export interface InviteRow extends PendingInvite {
  readonly company_id: number;
  readonly token: string;
  readonly color: string | null;
  /** Set for the guest of a client. */
  readonly client_id: string | null;
  /** The projects they will be on; none for all of the client's. */
  readonly project_ids: readonly string[] | null;
  readonly invited_by: number;
  readonly created_at: string;
}

/** A client offered to run its company itself. */
export interface ClaimInviteRow {
  readonly client_id: string;
  readonly token: string;
  readonly email: string;
  readonly invited_by: number;
  readonly expires_at: string;
}

export interface PasswordResetRow {
  readonly token: string;
  readonly user_id: number;
  readonly expires_at: string;
}

/** A command-line tool that waits for somebody to let it in. */
export interface CliLoginRow {
  readonly state: string;
  readonly device_label: string;
  readonly init_ip: string | null;
  readonly authorized_by_user_id: number | null;
  readonly expires_at: string;
}

export interface InvitationRecords {
  invites: InviteRow[];
  claimInvites: ClaimInviteRow[];
  passwordResets: PasswordResetRow[];
  cliLogins: CliLoginRow[];
}

export function demoInvitations(days: DemoDays): InvitationRecords {
  return {
    invites: [
      {
        id: 1,
        company_id: AGENCY,
        name: 'Nora Vance',
        email: 'nora.vance@demo.test',
        user_role: 'user',
        token: 'demo-invite',
        color: '#FFC107',
        client_id: null,
        project_ids: [projectId(1)],
        invited_by: who.mara,
        created_at: days.at(-2, '10:15'),
      },
      {
        id: 2,
        company_id: AGENCY,
        name: null,
        email: 'hugo.birch@demo.test',
        user_role: 'guest_user',
        token: 'demo-guest',
        color: null,
        client_id: clientId(2),
        project_ids: null,
        invited_by: who.priya,
        created_at: days.at(-1, '14:30'),
      },
    ],
    claimInvites: [
      {
        client_id: clientId(5),
        token: 'demo-claim',
        email: 'office@fennimore.example',
        invited_by: who.mara,
        expires_at: days.at(13),
      },
    ],
    passwordResets: [{ token: 'demo-reset', user_id: 9, expires_at: days.at(30) }],
    cliLogins: [
      {
        state: 'demo-cli',
        device_label: 'Terminal on studio-laptop',
        init_ip: '192.0.2.17',
        authorized_by_user_id: null,
        expires_at: days.at(30),
      },
    ],
  };
}

/** The mails with which those links went out, oldest first. */
export function demoMails(days: DemoDays, { invites, claimInvites, passwordResets }: InvitationRecords): Mail[] {
  const [nora, hugo] = invites as [InviteRow, InviteRow];
  const company = 'Northlight Studio';
  return [
    { ...memberInvitation({ ...nora, inviter: 'Mara Lindqvist', company }), sent_at: nora.created_at },
    { ...guestInvitation({ ...hugo, inviter: 'Priya Nair', company }), sent_at: hugo.created_at },
    {
      ...claimInvitation({ ...claimInvites[0]!, inviter: 'Mara Lindqvist', company: 'Fennimore Dental' }),
      sent_at: days.at(-1, '16:05'),
    },
    { ...passwordReset({ ...passwordResets[0]!, email: 'user9@demo.test' }), sent_at: days.ago(20 * 60) },
  ];
}
