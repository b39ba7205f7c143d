import { claimInvitation, guestInvitation, memberInvitation, passwordReset } from '../../accountMails.ts';
import type { Mail } from '../../call.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId, projectId, who } from '../../demoIds.ts';
import type { InvitationRecords, InviteRow } from './invitationRecords.ts';

export function demoInvitations(days: Days): InvitationRecords {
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
export function demoMails(days: Days, { invites, claimInvites, passwordResets }: InvitationRecords): Mail[] {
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
