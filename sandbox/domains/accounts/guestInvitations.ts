import { found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken } from '../../passwords.ts';
import { nextId } from '../../rows.ts';
import { isYes } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { visibleProjects } from '../projects/projects.ts';
import { isOpen } from './acceptInvitations.ts';
import { isOneAddress, readAddress } from './accounts.ts';
import { describeColleague, findColleague } from './findColleague.ts';
import type { InviteRow } from './invitationRecords.ts';
import { mailInvitation } from './invitations.ts';

export const guestInvitations: Routes = {
  // Somebody of a client, for all of its projects or for some.
  'POST clients/<id>/invite-guest': {
    for: 'staff',
    needs: ['email', 'token'],
    answer(call) {
      const { records, me, sent, clock } = call;
      const client = found(
        visibleClients(call).find(({ id }) => id === call.path.id),
        'Client',
      );
      const email = String(sent.email).trim();
      if (!isOneAddress(email)) throw invalid({ email: ['This is no e-mail address.'] });
      const known = findColleague(email, call);
      if (known && (known.user_role !== 'guest_user' || known.status === 'inactive')) {
        throw invalid({ email: [describeColleague(known)] });
      }

      const chosen = [sent.projects ?? []].flat().filter(Boolean).map(String);
      const ofClient = visibleProjects(call).filter((project) => project.client_id === client.id);
      if (!chosen.every((id) => ofClient.some((project) => project.id === id))) {
        throw invalid({ projects: ['The client has no such project.'] });
      }
      if (!isYes(sent.access_all) && chosen.length === 0) throw invalid({ projects: ['Choose a project.'] });

      // Asked again, somebody gets the same link once more, which then opens what both mails tell of.
      const former = records.invites.find(
        (row) => row.client_id === client.id && readAddress(row.email) === readAddress(email),
      );
      const before = former && isOpen(former, clock) ? former.project_ids : [];
      const invited: InviteRow = {
        id: nextId(records.invites),
        company_id: me.company_id,
        name: null,
        token: newToken(), // whoever invites must not know it, or they could come as the client
        color: null,
        ...former,
        email,
        user_role: 'guest_user',
        client_id: client.id,
        project_ids: isYes(sent.access_all) || !before ? null : [...new Set([...before, ...chosen])],
        invited_by: me.id,
        created_at: serverTime(clock.now()),
        mailed_by: String(sent.token),
      };
      records.invites = [...records.invites.filter((row) => row !== former), invited];
      if (former?.mailed_by !== invited.mailed_by) mailInvitation(invited, call); // else the page got no answer to it
      return {};
    },
  },
};
