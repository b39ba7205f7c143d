import { UserPlus } from 'lucide-react';
import type { AvatarSize } from './Avatar.tsx';

interface AddPersonAvatarProps {
  readonly label: string;
  readonly size?: AvatarSize;
}

/** Stands where a person can be put. */
export function AddPersonAvatar({ label, size = 'md' }: AddPersonAvatarProps) {
  return (
    <span role="img" aria-label={label} className={`tlm-avatar is-nobody avatar-${size}`}>
      <UserPlus className={`tlm-i ${size === 'sm' ? 'tlm-i-14' : ''}`} />
    </span>
  );
}
