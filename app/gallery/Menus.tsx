import { Building2, Check, LogOut, User } from 'lucide-react';
import { Specimen } from './Specimen.tsx';

export default function Menus() {
  return (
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
  );
}
