import { TriangleAlert } from 'lucide-react';
import type { ApiKey } from '#core/records/settings.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useRevoke } from './useRevoke.ts';

interface LostKeyProps {
  readonly apiKey: ApiKey;
  readonly onChanged: () => Promise<void>;
}

/** A key that was made, though its answer never arrived. */
export function LostKey({ apiKey, onChanged }: LostKeyProps) {
  const { isRevoking, revoke } = useRevoke(apiKey, onChanged);
  return (
    <div role="alert" className="tlm-notice is-warning mb-3">
      <TriangleAlert className="tlm-i" />
      <span className="min-w-0 flex-1 wrap-anywhere">
        "{apiKey.name}" was created, but the key itself got lost on the way to you. Revoke it and create a new one.
      </span>
      {/* Nobody has it, so there is nothing to ask. */}
      <BusyButton className="btn-secondary btn-sm" isBusy={isRevoking} onClick={() => void revoke()}>
        Revoke
      </BusyButton>
    </div>
  );
}
