import { UserPlus } from 'lucide-react';

/** Stands where a person can be put. */
export function AddPersonAvatar({ label }: { readonly label: string }) {
  return (
    <span role="img" aria-label={label} className="tlm-avatar is-nobody">
      <UserPlus className="tlm-i" />
    </span>
  );
}
