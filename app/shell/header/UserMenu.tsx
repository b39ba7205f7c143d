import { useState } from 'react';
import { useNavigate } from 'react-router';
import { Avatar } from '#components/people/Avatar.tsx';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { dialogs } from '../../dialogs.ts';
import { HeaderMenu } from './HeaderMenu.tsx';
import { menus } from './menus.ts';
import { useEntriesToVerify } from './useEntriesToVerify.ts';
import { useUnseenChanges } from './useUnseenChanges.ts';

/** The person's avatar, with the menu of all that is theirs. */
export function UserMenu() {
  const { userData } = useAppContext().state;
  const { hasPage } = usePlaces();
  const navigate = useNavigate();
  usePageEvent('open-vault', () => void navigate('/vault'));
  const [hasUnseen, markSeen] = useUnseenChanges();
  const isVerifier = userData?.is_superadmin === true && hasPage('/superadmin/changelog');
  const entriesToVerify = useEntriesToVerify(isVerifier);
  const [isNewCompanyOpen, setIsNewCompanyOpen] = useState(false);
  const [isWhatsNewOpen, setIsWhatsNewOpen] = useState(false);
  const [changes, setChanges] = useState<readonly ChangelogEntry[]>([]);
  if (!userData) return null;

  const { companyUser } = userData;
  const name = companyUser?.name || userData.name;
  const avatar = (
    <Avatar
      name={name}
      color={companyUser?.color}
      imageUrl={companyUser?.image_url || userData.image_url}
      showTooltip={false}
      className="ring-2 ring-success ring-offset-2 ring-offset-surface"
      aria-hidden
    />
  );
  return (
    <>
      <HeaderMenu
        id="header-avatar-button"
        label="Account menu"
        button={() => avatar}
        className="tlm-target flex rounded-full outline-offset-4"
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
