import { useEffect, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { onSessionChangedElsewhere, readSession } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { reloadInCompany } from './switchCompany.ts';

/** Offers to reload the page after a change of company in another tab. It asks, since something may be typed here. */
export function OutdatedTabDialog() {
  const { userData, my_companies } = useAppContext().state;
  const [isOutdated, setIsOutdated] = useState(false);
  const userId = userData?.user_id;
  const companyId = userData?.companyUser?.company_id;
  useEffect(() => {
    const compare = () => {
      const session = readSession();
      setIsOutdated(session?.user_id === userId && session?.companyUser?.company_id !== companyId);
    };
    compare(); // it may have changed while this page loaded
    return onSessionChangedElsewhere(compare);
  }, [userId, companyId]);
  if (!isOutdated) return null;
  const shown = my_companies.find(({ id }) => sameId(id, companyId));
  return (
    <ConfirmDialog
      title="You changed companies in another tab"
      confirmLabel="Reload"
      confirmStyle="btn-primary"
      cancelLabel="Not yet"
      onConfirm={reloadInCompany}
      close={() => setIsOutdated(false)}
    >
      <p>
        This tab still shows {shown?.name ?? 'the former one'}. Reload it before you save anything, or it goes to the
        other company.
      </p>
    </ConfirmDialog>
  );
}
