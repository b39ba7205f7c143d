import { KeyRound } from 'lucide-react';
import { Link } from 'react-router';

/** Without a master password there is no key that a vault could be sealed for. */
export function NoVaultPassword() {
  return (
    <div className="tlm-notice is-warning items-start">
      <KeyRound className="tlm-i mt-0.5" />
      <p className="min-w-0 flex-1">
        <strong className="block font-semibold">Vault password not set up</strong>
        You need to initialize your vault password first. Go to any project's vault section and set up your master
        password.
      </p>
      <Link to="/vault" className="tlm-btn btn-secondary btn-sm">
        Open vault
      </Link>
    </div>
  );
}
