import { addressChanged } from '../../accountMails.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken, passwordMatches } from '../../passwords.ts';
import { change, nextId } from '../../rows.ts';
import { isYes, line, readFields, required } from '../../sentFields.ts';
import { findMember } from '../company/changeMember.ts';
import { memberRecord, notifyColleagues } from '../company/members.ts';
import { newMember } from '../company/newMember.ts';
import { findAccount, isOneAddress, openAccount, readAddress } from './accounts.ts';
import { mailInvitation } from './invitations.ts';

/** Who belongs to a company, as its owners decide it, and what people tell of themselves. */
export const people: Routes = {
  // Somebody who never signs in, but whose time is tracked. A page that got no answer asks first whether they are there.
  'POST add-worker': {
    for: 'owners',
    needs: ['name'],
    names: ['name'],
    answer(call) {
      const { records, me, sent, clock } = call;
      const { name, email } = readFields({ name: (value) => required(line(value)), email: emailOrNone }, sent);
      const known = email ? findAccount(records, email) : undefined;
      const isHere = records.companyUsers.some((row) => row.company_id === me.company_id && row.user_id === known?.id);
      if (isHere) throw invalid({ email: ['This address belongs to somebody in your company.'] });
      // They get a password once they are made a member who signs in.
      const account = known ?? openAccount(records, name!, email ?? '', newToken());
      const worker = {
        ...newMember(nextId(records.companyUsers), me.company_id, account, serverTime(clock.now())),
        name: name!,
        color: line(sent.color),
        user_role: 'worker' as const,
      };
      records.companyUsers.push(worker);
      notifyColleagues(worker, call);
      return { company_user: memberRecord(worker, call) };
    },
  },

  'POST company_users/<id>/toggle-owner': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const member = findMember(call);
      if (records.companies.some(({ primary_owner_id }) => primary_owner_id === member.id)) {
        throw new Refusal(422, 'The primary owner counts as an owner anyway.');
      }
      const { is_owner } = change(records.companyUsers, member, { is_owner: !member.is_owner });
      notifyColleagues(findMember(call), call);
      return { is_owner };
    },
  },

  // Mails the same link, or the first mail would lead nowhere. Asked once more with the same token, it sends no second one.
  'POST re-invite': {
    for: 'owners',
    needs: ['invite_id', 'token'],
    answer(call) {
      const { records, sent, clock } = call;
      const invite = ownInvite(sent.invite_id, call);
      if (invite.mailed_by === sent.token) return {};
      change(records.invites, invite, { mailed_by: String(sent.token), created_at: serverTime(clock.now()) });
      mailInvitation(invite, call);
      return {};
    },
  },

  'DELETE pending_invites/<id>': {
    for: 'owners',
    answer(call) {
      const invite = ownInvite(call.path.id, call);
      call.records.invites = call.records.invites.filter((row) => row !== invite);
      return {};
    },
  },

  // Holds in every company that the person belongs to. Whoever finds their page open can't take the account by a new address.
  'POST users/profile': {
    for: 'signed-in',
    names: ['name'],
    async answer(call) {
      const { records, sent, files, store } = call;
      const picture = files[0];
      if (picture && !picture.type.startsWith('image/')) {
        throw invalid({ avatar: ['A profile picture has to be an image.'] });
      }
      const path = picture && (await store.keep(picture.name, new Uint8Array(await picture.arrayBuffer())));

      const fields = readFields({ name: (value) => required(line(value)), email: address }, sent);
      const user = records.users.find(({ id }) => id === call.me.user_id)!;
      const isNewAddress = fields.email !== undefined && readAddress(fields.email) !== readAddress(user.email);
      if (isNewAddress && !passwordMatches(String(sent.current_password ?? ''), user.password_hash)) {
        const isAsked = 'current_password' in sent; // pages of earlier versions have no field for it
        const reason = sent.current_password
          ? 'This is not your password.'
          : `A new address needs your current password.${isAsked ? '' : ' Reload the page to enter it.'}`;
        throw invalid({ current_password: [reason] });
      }
      const other = fields.email && findAccount(records, fields.email);
      if (other && other !== user) throw invalid({ email: ['Somebody else signs in with this address.'] });
      const image_url = path ? `/files/${path}` : isYes(sent.remove_avatar) ? null : user.image_url;
      change(records.users, user, { ...fields, image_url });
      if (isNewAddress) {
        // Whoever reads the former mailbox may have a link to a new password there.
        records.passwordResets = records.passwordResets.filter((row) => row.user_id !== user.id);
        call.mail(addressChanged({ former: user.email, next: fields.email! }));
      }
      for (const member of records.companyUsers.filter((row) => row.user_id === user.id)) {
        notifyColleagues(change(records.companyUsers, member, fields), call);
      }
      return { avatar_url: image_url };
    },
  },
};

function address(value: unknown): string {
  const email = line(value) ?? '';
  if (!isOneAddress(email)) throw invalid({ email: ['This is no e-mail address.'] });
  return email;
}

const emailOrNone = (value: unknown) => (line(value) ? address(value) : null);

/** An invitation of somebody who has not come yet. */
const ownInvite = (id: unknown, { records, me }: Call) =>
  found(
    records.invites.find((row) => String(row.id) === String(id) && row.company_id === me.company_id),
    'Invitation',
  );
