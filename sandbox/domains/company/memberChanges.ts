import { currentMembership } from '../../admit.ts';
import { invalid, Refusal, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { endSessions } from '../accounts/accounts.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { openToGuests } from '../projects/openToGuests.ts';
import { stopTimersOf } from '../time/trackTime.ts';
import { changeMember, findMember } from './changeMember.ts';
import { memberRecord, notifyColleagues } from './members.ts';

/** What a company knows of somebody, as its owners and the person change it. */
export const memberChanges: Routes = {
  'PUT company_users/<id>': {
    for: 'signed-in',
    names: ['name'],
    answer(call) {
      const before = findMember(call);
      const member = changeMember(call);
      if (before.user_role !== 'guest_user')
        openToGuests(projectsOf(member.id, call.records), [member.id], call.records);
      const tracksTime = member.status === 'active' && (member.user_role === 'admin' || member.user_role === 'user');
      if (!tracksTime) stopTimersOf([member.id], call); // they can't do it themselves any more
      // Ended for good: who is let in again signs in anew, and so would somebody else with their session.
      if (!currentMembership(call.records, member.user_id)) endSessions(call.records, member.user_id);
      notifyColleagues(member, call);
      return { company_user: memberRecord(member, call) };
    },
  },

  'POST company_users/<id>/avatar': {
    for: 'signed-in',
    names: ['name'],
    async answer(call) {
      const { records, me, files, store } = call;
      const picture = files[0];
      if (!picture?.type.startsWith('image/')) throw invalid({ avatar: ['A profile picture has to be an image.'] });
      const path = await store.keep(picture.name, new Uint8Array(await picture.arrayBuffer()));

      // Nothing waits from here on, so a refusal leaves all as it was.
      const { user_id } = findMember(call);
      const isSeenElsewhere = records.companyUsers.some(
        (row) => row.user_id === user_id && row.company_id !== me.company_id,
      );
      if (isSeenElsewhere && user_id !== me.user_id) {
        throw new Refusal(403, 'Other companies show this picture too, so only the person can change it.');
      }
      const member = changeMember(call);
      const user = records.users.find((row) => row.id === user_id)!;
      change(records.users, user, { image_url: `/files/${path}` });
      notifyColleagues(member, call);
      return { company_user: memberRecord(member, call) };
    },
  },
};

function projectsOf(memberId: CompanyUserRow['id'], { projects, projectUsers }: Records) {
  const joined = projectUsers.filter((link) => link.company_user_id === memberId).map((link) => link.project_id);
  return projects.filter(({ id }) => joined.includes(id));
}
