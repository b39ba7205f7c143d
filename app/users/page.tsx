/*
 * Ties the people list together: `usePeople` delivers members and invitations from the store,
 * `shownPeople` splits them by tab and guest filter, and a table draws the chosen tab. The dialogs
 * write what they have saved into the store, and the lists follow from there. If the current tab
 * or filter hides the saved person, a toast offers to show them. A changed owner tag reloads the
 * whole window where that is possible, and otherwise just the list.
 */
import { useContext, useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { useNavigate } from 'react-router';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { sameId } from '#core/lib/sameId.ts';
import { isWindowHeld } from '#core/navigation/isWindowHeld.ts';
import type { CompanyUser, PendingInvite } from '#core/records/person.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { toastSuccess, toastWithStep } from '#ui/toasts/toasts.ts';
import { EditUserModal } from './edit/EditUserModal.tsx';
import { InviteUserModal } from './invite/InviteUserModal.tsx';
import { reloadAfter, tellDoneBeforeReload } from './list/doneBeforeReload.ts';
import { HiddenGuests } from './list/HiddenGuests.tsx';
import { inviteColumns } from './list/inviteColumns.tsx';
import { memberColumns } from './list/memberColumns.tsx';
import { type PeopleTab, shownPeople } from './list/shownPeople.ts';
import { toastRefusal } from './list/toastRefusal.ts';
import { toggleOwner } from './list/toggleOwner.ts';
import { useInviteSteps } from './list/useInviteSteps.ts';
import { useAskedMember } from './useAskedMember.ts';
import { usePeople } from './usePeople.ts';
import { PEOPLE_PANEL, peopleTabId, UsersToolbar } from './UsersToolbar.tsx';
import { AddVendorModal } from './vendor/AddVendorModal.tsx';

type Person = Pick<CompanyUser | PendingInvite, 'name' | 'email' | 'user_role'>;

/** Where owners look after their company's people: members, vendors, and those who were invited. */
export default function UsersPage() {
  const store = useContext(StoreContext)!;
  const { members, invites, failure, reload } = usePeople();
  const [tab, setTab] = useState<PeopleTab>('active');
  const [showsGuests, setShowsGuests] = useState(false);
  const [dialog, setDialog] = useState<'invite' | 'vendor'>();
  const [edited, setEdited] = useState<CompanyUser>();
  const navigate = useNavigate();
  const signalUntilLeft = useSignalUntilLeft();
  // Shows what `reloadAfter` has left in the session storage, if anything; reading removes it, so
  // it is told once.
  useEffect(() => tellDoneBeforeReload(), []);

  // Stands in for the count of a list that isn't there: undefined while it may still come, null
  // once loading has failed.
  const awaited = failure === undefined ? null : undefined;
  // Hidden guests are missing from the member counts, but not from that of the invitations. With 5
  // invitations, 2 of them for guests, the tab says 5, the table has 3 rows, and `HiddenGuests` is
  // given 2.
  const shown = useMemo(() => shownPeople(members, invites, showsGuests), [members, invites, showsGuests]);
  // The effect in there depends on the function it gets; a state setter stays the same, so a new
  // render alone doesn't open the editor again.
  useAskedMember(members, setEdited);
  const inviteSteps = useInviteSteps(reload);

  // The tab changes along with the dialog, so that the list behind it is the one where the new
  // person is expected.
  const openFrom = (opened: 'invite' | 'vendor', itsTab: PeopleTab) => {
    setDialog(opened);
    setTab(itsTab);
  };
  // Gives back the record as the store holds it after the update, and callers judge status and
  // role by that. The `!` relies on `updateItem` having it in the list, also when the person is
  // new.
  const takeMember = (saved: CompanyUser) => {
    store.updateItem('company_users', saved);
    return store.now().company_users.find(({ id }) => sameId(id, saved.id))!;
  };
  // Says nothing while the person is in sight. On "active" with guests hidden, somebody saved as
  // inactive gets the toast, and so does an active guest; "Show" then changes the tab, the filter,
  // or both.
  const tellIfHidden = ({ name, email, user_role }: Person, itsTab: PeopleTab, state: string) => {
    const isHiddenGuest = user_role === 'guest_user' && !showsGuests;
    if (itsTab === tab && !isHiddenGuest) return;
    const show = () => {
      setTab(itsTab);
      if (isHiddenGuest) setShowsGuests(true);
    };
    toastWithStep(`${name || email} is ${state}.`, 'Show', show, {
      signal: signalUntilLeft(),
    });
  };

  const changeOwner = useSteadyCallback(async (member: CompanyUser) => {
    const answer = await toggleOwner(member);
    if (!answer.success) return toastRefusal("Couldn't toggle owner.", answer);
    // Worded by the answer, since `member` still has the state from before the change.
    const done = answer.is_owner ? `Tagged ${member.name} as owner.` : `Removed owner tag from ${member.name}.`;
    // Every figure that depends on owners is another one now. Other pages load theirs when they are opened.
    if (!signalUntilLeft().aborted && !isWindowHeld()) return reloadAfter(done);
    // Without a new window the message can be shown right here. The list is awaited, which keeps
    // the button in the row busy until it has come.
    toastSuccess(done);
    await reload();
  });
  const columns = useMemo(() => memberColumns({ onToggleOwner: changeOwner, onEdit: setEdited }), [changeOwner]);
  const invitesColumns = useMemo(() => inviteColumns(inviteSteps), [inviteSteps]);

  // Goes into both tables. Their `key` differs from tab to tab, so React mounts a new table each
  // time and keeps no state of the last one.
  const list = {
    label: 'People',
    className: 'tlm-card is-roomy',
    failure: failure !== undefined && (
      <ReportFailure what="your people" failure={failure} shown={members && 'those loaded before'} onRetry={reload} />
    ),
  };
  return (
    <main className="tlm-main">
      <h1 className="sr-only">Users</h1>
      <UsersToolbar
        tab={tab}
        counts={{
          active: shown.active?.length ?? awaited,
          inactive: shown.inactive?.length ?? awaited,
          pending: invites?.length ?? awaited,
        }}
        onChoose={setTab}
        showsGuests={showsGuests}
        onShowGuests={setShowsGuests}
        onInvite={() => openFrom('invite', 'pending')}
        onAddVendor={() => openFrom('vendor', 'active')}
      />
      <div id={PEOPLE_PANEL} role="tabpanel" aria-labelledby={peopleTabId(tab)} tabIndex={-1} className="outline-none">
        {tab === 'pending' ? (
          <>
            <HiddenGuests
              count={(invites?.length ?? 0) - (shown.pending?.length ?? 0)}
              onShow={() => setShowsGuests(true)}
            />
            <DataTable
              {...list}
              key="invites"
              columns={invitesColumns}
              rows={shown.pending}
              empty={invites?.length === 0 && NO_DATA}
            />
          </>
        ) : (
          <DataTable {...list} key={tab} columns={columns} rows={shown[tab]} empty={NO_DATA} />
        )}
      </div>
      <InviteUserModal
        isOpen={dialog === 'invite'}
        onClose={() => setDialog(undefined)}
        onInvited={(invite) => {
          // An entry with the same id is dropped first, so an invitation isn't listed twice.
          store.setItemFn('pending_invites', (all) => [invite, ...all.filter(({ id }) => id !== invite.id)]);
          setDialog(undefined);
          tellIfHidden(invite, 'pending', 'invited, but hidden in this list');
        }}
        reload={reload}
      />
      <AddVendorModal
        isOpen={dialog === 'vendor'}
        onClose={() => setDialog(undefined)}
        onCreated={(vendor) => {
          const { status } = takeMember(vendor);
          setDialog(undefined);
          tellIfHidden(vendor, status, 'added, but hidden in this list');
        }}
        onPhoto={takeMember}
        reload={reload}
      />
      <EditUserModal
        member={edited && (members?.find(({ id }) => id === edited.id) ?? edited)}
        people={members ?? []}
        onClose={() => setEdited(undefined)}
        onUpdated={(saved) => {
          // Drawn at once: if this page closes to them by that, they are led to /403 first, and home from there.
          const member = flushSync(() => takeMember(saved));
          setEdited(undefined);
          // Changing one's own record can cost the right to be here, so the checks below apply
          // only to oneself.
          const isOwn = sameId(member.id, store.now().userData?.companyUser.id);
          // Whoever has shut themselves out is led to the sign-in page by the next answer.
          if (isOwn && (member.status === 'inactive' || member.user_role === 'worker')) return reload();
          // Replaces the entry in the history, so that going back doesn't lead to this page again.
          // The toasts below still follow.
          if (isOwn && member.user_role !== 'admin') void navigate('/', { replace: true });
          toastSuccess('Update user info successfully.');
          tellIfHidden(member, member.status, 'no longer in this list');
        }}
        reload={reload}
      />
    </main>
  );
}

/**
 * For invitations it is shown only if there are none at all; where the filter has emptied the
 * table, `HiddenGuests` gives the reason.
 */
const NO_DATA = 'No data available for the selected tab';
