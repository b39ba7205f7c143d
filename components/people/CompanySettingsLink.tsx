import { Link } from 'react-router';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Names the place where a feature is switched on. Owners get there by it. */
export function CompanySettingsLink() {
  const leadsThere = useSelect('userData', isOwner);
  if (!leadsThere) return 'Settings';
  return (
    <Link to="/settings?tab=company" className="text-primary-ink">
      Settings
    </Link>
  );
}
