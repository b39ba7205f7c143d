/*
 * Shows the menu styles twice: as plain markup with its states fixed by class names, and as a
 * working MenuButton fed with a list of entries. The markup needs no state or handlers, while the
 * picks in the second menu answer with a toast.
 */
import { Building2, Check, Copy, Ellipsis, FileText, LogOut, Trash2, Undo2, User } from 'lucide-react';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { Specimen } from './Specimen.tsx';

/**
 * An entry acts through onPick or leads elsewhere through its to path, and the string 'rule'
 * separates the dangerous one. Reopen carries a refusal with its reason, so its onPick does
 * nothing. The subject tells which row the actions belong to.
 */
export default function Menus() {
  return (
    <>
      <Specimen label="Icon, label, shortcut or tick; what is dangerous stands last, after a rule" className="w-72">
        <div className="tlm-menu">
          <p className="tlm-menu-title">Mara Lindqvist</p>
          <button type="button" className="tlm-menu-item is-focused">
            <User className="tlm-i" />
            <span className="flex-1">Profile</span>
            <kbd className="font-sans text-11 text-ink-3">P</kbd>
          </button>
          <button type="button" className="tlm-menu-item is-current">
            <Building2 className="tlm-i" />
            <span className="flex-1">My Companies</span>
            <Check className="tlm-i" />
          </button>
          <hr />
          <button type="button" className="tlm-menu-item is-danger">
            <LogOut className="tlm-i" />
            Logout
          </button>
        </div>
      </Specimen>
      <Specimen label="Of a row: something to do, a way elsewhere, what can't be done now, what can't be undone">
        <MenuButton
          Icon={Ellipsis}
          label="Actions"
          subject="Invoice 2043"
          entries={[
            { Icon: Copy, label: 'Duplicate', onPick: () => toastSuccess('Duplicated') },
            { Icon: FileText, label: 'Its contract', to: '/gallery/contracts' },
            { Icon: Undo2, label: 'Reopen', refusal: 'It is paid.', onPick: () => {} },
            'rule',
            { Icon: Trash2, label: 'Delete', isDanger: true, onPick: () => toastSuccess('Deleted') },
          ]}
        />
      </Specimen>
    </>
  );
}
