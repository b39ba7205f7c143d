import {
  Building2,
  ClipboardCheck,
  Keyboard,
  KeyRound,
  ListChecks,
  LogOut,
  Moon,
  Settings,
  ShieldCheck,
  Sparkles,
  Sun,
  User,
} from 'lucide-react';
import { useContext, useRef, useState, type KeyboardEvent, type MouseEvent } from 'react';
import { askAboutUnsent } from '#components/entry/askAboutUnsent.ts';
import { mayLoseRest } from '#components/entry/mayLoseRest.ts';
import { StepsLeft } from '#components/setup/StepsLeft.tsx';
import { sameId } from '#core/lib/sameId.ts';
import { leavePage } from '#core/navigation/leavePage.ts';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import type { UserData } from '#core/records/person.ts';
import { getWholeChangelog } from '#core/services/changelog.ts';
import { roleOf } from '#core/session/role.ts';
import { settings } from '#core/settings.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { useKeyboardShortcutsContext } from '#ui/keyboard/useKeyboardShortcutsContext.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { askAboutTimer } from './askAboutTimer.ts';
import { CompaniesSubmenu } from './CompaniesSubmenu.tsx';
import { isNarrow } from './isNarrow.ts';
import { MarkedIcon } from './MarkedIcon.tsx';
import { MenuLink } from './MenuLink.tsx';
import { switchCompany } from './switchCompany.ts';
import { VAULT_STOP } from './tourStops.ts';
import { useHasVault } from './useHasVault.ts';

interface UserMenuEntriesProps {
  readonly user: UserData;
  readonly hasUnseenChanges: boolean;
  readonly entriesToVerify: number;
  readonly onClose: () => void;
  readonly onNewCompany: () => void;
  readonly onWhatsNew: (entries: readonly ChangelogEntry[]) => void;
}

export function UserMenuEntries({
  user,
  hasUnseenChanges,
  entriesToVerify,
  onClose,
  onNewCompany,
  onWhatsNew,
}: UserMenuEntriesProps) {
  const store = useContext(StoreContext)!;
  const { state, setItem, logout } = useAppContext();
  const { toggleHelp } = useKeyboardShortcutsContext();
  const [companiesOpenedBy, setCompaniesOpenedBy] = useState<'mouse' | 'press'>();
  const [busy, setBusy] = useState<'companies' | 'news' | 'sign-out'>();
  const myCompanies = useRef<HTMLButtonElement>(null);
  const role = roleOf(user);
  const hasVault = useHasVault();
  /** The bar has no gear there, and no switch of the theme. */
  const isPhone = isNarrow();
  // Then the vault's place is kept: an entry that comes late would move "Logout" from under the pointer.
  const [isVaultLate] = useState(hasVault === undefined);

  /** Opens the submenu when the pointer is over its entry, and closes it when it is over another entry. */
  const followMouse = ({ target, currentTarget }: MouseEvent) => {
    const entry = (target as Element).closest('[role="menuitem"]');
    if (!entry || !currentTarget.contains(entry)) return; // between two entries, or in the submenu itself
    setCompaniesOpenedBy(entry === myCompanies.current ? (companiesOpenedBy ?? 'mouse') : undefined);
  };
  const openByKey = (event: KeyboardEvent) => {
    if (event.key !== 'ArrowLeft') return;
    event.stopPropagation(); // the menu would move to another entry
    setCompaniesOpenedBy('press');
  };

  const signOut = async () => {
    if (busy === 'sign-out') return;
    setBusy('sign-out');
    // First about the timer: who stays to stop it has not given up anything else.
    const mayGo = (await askAboutTimer('sign-out', store)) && (await askAboutUnsent());
    setBusy(undefined);
    if (!mayGo) return onClose();
    leavePage(async () => {
      setBusy('sign-out');
      const isSure = await mayLoseRest('Sign out');
      setBusy(undefined);
      if (isSure) logout();
      else onClose();
      return isSure;
    }, true);
  };

  const showWhatsNew = async () => {
    setBusy('news');
    const answer = await getWholeChangelog();
    setBusy(undefined);
    if (!answer.success) {
      console.error('Failed to load changelog:', answer.error ?? answer.message);
      toastFailure(answer, "What's New couldn't be loaded. Try again.");
    } else if (answer.entries) {
      onWhatsNew(answer.entries);
      onClose();
    }
  };

  return (
    // oxlint-disable-next-line jsx-a11y/mouse-events-have-key-events -- keys open the submenu by its entry
    <div role="presentation" onMouseOver={followMouse}>
      <Menu label="Account menu">
        <MenuLink to="/profile" icon={<User className="tlm-i" />} onPick={onClose}>
          Profile
        </MenuLink>
        <button
          ref={myCompanies}
          type="button"
          role="menuitem"
          className={`tlm-menu-item ${companiesOpenedBy ? 'is-focused' : ''}`}
          aria-haspopup="menu"
          aria-expanded={companiesOpenedBy !== undefined}
          aria-busy={busy === 'companies'}
          onClick={() => setCompaniesOpenedBy('press')}
          onKeyDown={openByKey}
        >
          {busy === 'companies' ? <Spinner /> : <Building2 className="tlm-i" />}
          My Companies
        </button>
        <MenuLink to="/settings" icon={<Settings className="tlm-i" />} onPick={onClose}>
          <span className="flex-1">Settings</span>
          {isPhone && <StepsLeft className="tlm-count" />}
        </MenuLink>
        <MenuLink to="/setup" icon={<ListChecks className="tlm-i" />} onPick={onClose}>
          Getting Started
        </MenuLink>
        {hasVault ? (
          <MenuLink to="/vault" icon={<KeyRound className="tlm-i" />} tourStop={VAULT_STOP} onPick={onClose}>
            Vault
          </MenuLink>
        ) : (
          isVaultLate && <div className="tlm-menu-item invisible">Vault</div>
        )}
        {role === 'admin' && settings.OPERATOR_USER_IDS.includes(user.user_id) && (
          <MenuLink to="/admin" icon={<ShieldCheck className="tlm-i" />} onPick={onClose}>
            Super Admin
          </MenuLink>
        )}
        <button
          type="button"
          role="menuitem"
          className="tlm-menu-item"
          onClick={() => {
            onClose();
            toggleHelp();
          }}
        >
          <Keyboard className="tlm-i" />
          Keyboard Shortcuts
        </button>
        <button
          type="button"
          role="menuitem"
          className="tlm-menu-item"
          aria-busy={busy === 'news'}
          onClick={() => void showWhatsNew()}
        >
          {busy === 'news' ? <Spinner /> : <MarkedIcon Icon={Sparkles} mark={hasUnseenChanges && 'text-primary'} />}
          <span className="flex-1">What's New</span>
          {hasUnseenChanges && <span className="tlm-badge badge-primary">NEW</span>}
        </button>
        {user.is_superadmin && (
          <MenuLink
            to="/superadmin/changelog"
            icon={<MarkedIcon Icon={ClipboardCheck} mark={entriesToVerify > 0 && 'text-warning'} />}
            onPick={onClose}
          >
            <span className="flex-1">Changelog moderation</span>
            {entriesToVerify > 0 && <span className="tlm-badge badge-warning">{entriesToVerify}</span>}
          </MenuLink>
        )}
        <hr />
        {(user.is_superadmin || isPhone) && (
          <button type="button" role="menuitem" className="tlm-menu-item" onClick={() => setItem('dark', !state.dark)}>
            {state.dark ? <Sun className="tlm-i" /> : <Moon className="tlm-i" />}
            {state.dark ? 'Light Mode' : 'Dark Mode'}
          </button>
        )}
        <button
          type="button"
          role="menuitem"
          className="tlm-menu-item is-danger"
          aria-busy={busy === 'sign-out'}
          onClick={() => void signOut()}
        >
          {busy === 'sign-out' ? <Spinner /> : <LogOut className="tlm-i" />}
          Logout
        </button>
      </Menu>
      <CompaniesSubmenu
        openedBy={companiesOpenedBy}
        trigger={myCompanies}
        onClose={() => setCompaniesOpenedBy(undefined)}
        onSwitch={(id) =>
          // Asked before the server changes it: whoever stayed then would save into the other company.
          leavePage(async () => {
            setBusy('companies');
            const isBack = sameId(id, user.companyUser?.company_id); // they have left it in another tab or browser
            const hasChanged = (await askAboutTimer(id, store)) && (await switchCompany(id, isBack));
            if (!hasChanged) setBusy(undefined); // else the page reloads
            return hasChanged;
          }, true)
        }
        onNewCompany={() => {
          onClose();
          onNewCompany();
        }}
      />
    </div>
  );
}
