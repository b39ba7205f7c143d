import { TriangleAlert } from 'lucide-react';
import { settings } from '#core/settings.ts';

/** Marks a deployment that is there for trying things out. */
export function StagingBanner() {
  const { APP_ENV, API_BASE } = settings;
  const isStaging = APP_ENV.toLowerCase() === 'staging' || /staging/i.test(`${API_BASE} ${location.hostname}`);
  if (!isStaging) return null;
  return (
    <p className="no-print flex items-center justify-center gap-2 bg-danger px-3 py-1 text-center text-12 font-semibold tracking-widest text-balance text-white uppercase">
      <TriangleAlert className="tlm-i tlm-i-14" />
      Staging environment — not production data
    </p>
  );
}
