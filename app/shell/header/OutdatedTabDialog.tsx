import { useEffect, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { leavePage } from '#core/navigation/leavePage.ts';
import { hasChangedCompany } from '#core/session/hasChangedCompany.ts';
import { onSessionChangedElsewhere } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { followCompany } from './followCompany.ts';
import { followToCompany } from './switchCompany.ts';

/** Offers to reload the page after a change of company elsewhere. It asks, since something may be typed here. */
export function OutdatedTabDialog() {
  const { userData, my_companies } = useAppContext().state;
  const [changedIn, setChangedIn] = useState<'tab' | 'browser'>();
  const userId = userData?.user_id;
  const companyId = userData?.companyUser?.company_id;
  const hasOthers = my_companies.length > 1;
  useEffect(() => {
    const compare = (place: typeof changedIn) => {
      setChangedIn(hasChangedCompany(userId, companyId) ? place : undefined);
    };
    compare('tab'); // it may have changed while this page loaded
    const stops = [
      onSessionChangedElsewhere(() => compare('tab')),
      hasOthers && followCompany(() => compare('browser')),
    ];
    return () => stops.forEach((stop) => stop && stop());
  }, [userId, companyId, hasOthers]);
  if (!changedIn) return null;
  const shown = my_companies.find(({ id }) => sameId(id, companyId));
  return (
    <ConfirmDialog
      title={changedIn === 'tab' ? 'You changed companies in another tab' : 'You changed companies elsewhere'}
      confirmLabel="Reload"
      confirmStyle="btn-primary"
      cancelLabel="Not yet"
      onConfirm={() => leavePage(followToCompany, true)}
      close={() => setChangedIn(undefined)}
    >
      <p>
        This {changedIn === 'tab' ? 'tab' : 'window'} still shows {shown?.name ?? 'the former one'}. Reload it before
        you save anything, or it goes to the other company.
      </p>
    </ConfirmDialog>
  );
}
