import type { Timer } from '#core/records/timer.ts';
import { ClientProject } from './ClientProject.tsx';
import { isOnProject } from './isOnProject.ts';

/** A timer's client and project in their colours. */
export function TimerClientProject({ timer }: { readonly timer: Timer }) {
  return isOnProject(timer) ? <ClientProject of={timer} /> : <span className="text-danger-ink">No Project</span>;
}
