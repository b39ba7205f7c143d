/*
 * Holds the form of one member and saves it against the newest record from the server. A save
 * checks the changed amounts, then gives correct two steps: load fetches the members, and send
 * relies on what load found. Before anything is updated, send works out the lost access, refuses
 * to remove the last active admin and asks for confirmation where needed. Only a successful end
 * forgets the draft and reports the member through onUpdated.
 */
import { useContext } from 'react';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { explained } from '#core/api/explained.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { loadUsers, updateCompanyUser } from '#core/services/members.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { nameMembers } from '../list/memberOrder.ts';
import { useLookAfterwards } from '../useLookAfterwards.ts';
import { accessLoss, isLastAdmin } from './accessLoss.ts';
import { confirmAccessLoss } from './confirmAccessLoss.ts';
import { MEMBER_PARTS, memberErrors, toMemberChanges, toMemberForm } from './memberForm.ts';

interface MemberFormOptions {
  readonly onUpdated: (member: CompanyUser) => void;
  /** Loads the members anew. */
  readonly reload: () => unknown;
}

/** The fields of a member as an owner changes them. Those that nobody touches here follow what others change. */
export function useMemberForm(member: CompanyUser, { onUpdated, reload }: MemberFormOptions) {
  const { id } = member;
  const store = useContext(StoreContext)!;
  const present = toMemberForm(member);
  const parts = useMaskedParts(MEMBER_PARTS, { default_user_rate: 'workerRate', default_multiplier: 'profit' });
  const { opened, correct } = useCorrection(parts, present);
  const [form, change, draft] = useFormDraft('Edit User', present, { of: id, parts });
  const noteEnd = useLookAfterwards(reload);

  async function save(): Promise<Refusal | void> {
    const errors = memberErrors(form, opened);
    // Wrong amounts end the save here, before any request.
    if (Object.keys(errors).length > 0) return { errors };
    // Shared between the steps below: load fills the members, send reads them and sets isMeant,
    // and the code after correct looks at isMeant.
    let members: readonly CompanyUser[] = [];
    let isMeant = true;
    const newest = () => members.find((one) => sameId(one.id, id));
    const answer = await correct({
      form,
      change,
      async load() {
        const loaded = await loadUsers(new AbortController().signal); // with one it shares no older answer
        if (!loaded.success) return loaded;
        members = nameMembers(loaded.users);
        const found = newest();
        return found
          ? { success: true, newest: toMemberForm(found) }
          : ownRefusal('This person is no longer in the company.');
      },
      async send(next, changes) {
        // The assertion holds only after a successful load, which refuses when the person isn't
        // among the members.
        const company_user = newest()!;
        // With nothing left to change, the loaded record serves as the answer, so the save ends as
        // a success without an update.
        if (Object.keys(changes).length === 0) return { success: true, company_user };
        // Compares with the record just loaded and not with the one the form shows, so a role that
        // somebody else changed meanwhile counts.
        const lost = accessLoss(toMemberForm(company_user), next);
        if (lost.admin && isLastAdmin(members, id)) {
          return ownRefusal('Somebody has to stay an active admin, or nobody could let the others in again.');
        }
        const { projects, userData } = store.now();
        isMeant = await confirmAccessLoss(company_user, lost, {
          members,
          projects,
          viewerId: userData!.companyUser.id,
        });
        // The refusal without words only stops the sending; the save recognizes this case by
        // isMeant and never explains it.
        return isMeant ? updateCompanyUser(id, toMemberChanges(changes)) : ownRefusal('');
      },
    });
    // Must come before the check for success: a declined question is a failed answer too, and
    // would be treated as a failure.
    if (!isMeant) return { isOwnChoice: true };
    if (!answer.success) {
      noteEnd(answer);
      return explained(answer);
    }
    noteEnd(undefined);
    draft.forget();
    onUpdated(answer.company_user);
  }

  return { form, change, draft, isChanged: !isEqualObject(form, present), save };
}
