import type { Timer } from '#core/records/timer.ts';
import { ClientProject } from './ClientProject.tsx';

/** A timer's client and project in their colours. */
export function TimerClientProject({ timer }: { readonly timer: Timer }) {
  return timer.project_id ? <ClientProject of={timer} /> : <span className="text-danger-ink">No Project</span>;
}
