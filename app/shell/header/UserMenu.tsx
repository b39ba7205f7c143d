import { useState } from 'react';
import { useNavigate } from 'react-router';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { dialogs } from '../../dialogs.ts';
import { OwnAvatar } from '../OwnAvatar.tsx';
import { HeaderMenu } from './HeaderMenu.tsx';
import { menus } from './menus.ts';
import { VAULT_STOP } from './tourStops.ts';
import { useEntriesToVerify } from './useEntriesToVerify.ts';
import { useHasVault } from './useHasVault.ts';
import { useUnseenChanges } from './useUnseenChanges.ts';

/** The person's avatar, with the menu of all that is theirs. */
export function UserMenu() {
  const { userData } = useAppContext().state;
  const navigate = useNavigate();
  usePageEvent('open-vault', () => void navigate('/vault'));
  const hasVault = useHasVault();
  const [hasUnseen, markSeen] = useUnseenChanges();
  const entriesToVerify = useEntriesToVerify(userData?.is_superadmin === true);
  const [isNewCompanyOpen, setIsNewCompanyOpen] = useState(false);
  const [isWhatsNewOpen, setIsWhatsNewOpen] = useState(false);
  const [changes, setChanges] = useState<readonly ChangelogEntry[]>([]);
  if (!userData) return null;

  const { companyUser } = userData;
  const name = companyUser?.name || userData.name;
  const avatar = <OwnAvatar aria-hidden />;
  return (
    <>
      <HeaderMenu
        id="header-avatar-button"
        label="Account menu"
        button={() => avatar}
        className="tlm-target flex rounded-full outline-offset-4"
        tourStops={hasVault ? [VAULT_STOP] : undefined}
        panel={menus.account}
        panelProps={{
          name,
          avatar,
          user: userData,
          hasUnseenChanges: hasUnseen,
          entriesToVerify,
          onNewCompany: () => setIsNewCompanyOpen(true),
          onWhatsNew: (entries) => {
            setChanges(entries);
            setIsWhatsNewOpen(true);
            markSeen();
          },
        }}
      />
      <DialogOnDemand
        load={dialogs.newCompany}
        props={{ isOpen: isNewCompanyOpen, onClose: () => setIsNewCompanyOpen(false) }}
      />
      <DialogOnDemand
        load={dialogs.whatsNew}
        props={{ isOpen: isWhatsNewOpen, entries: changes, onClose: () => setIsWhatsNewOpen(false) }}
      />
    </>
  );
}
