import { Monitor } from 'lucide-react';

/** In place of settings that an ordinary browser has no access to. */
export function SetUpInDesktop() {
  return (
    <p className="tlm-card tlm-empty">
      <Monitor className="tlm-i" />
      Git integration is set up in the Tallowmere desktop program.
    </p>
  );
}
