import { useSelect } from '#core/store/useAppContext.ts';
import { useIsGuest } from '../people/useIsGuest.ts';

/** Tells clients' guests why there is no project to choose. They can't add one: see `AddFirstProject`. */
export function JoinFirst({ className = 'tlm-hint' }: { readonly className?: string }) {
  const isGuest = useIsGuest();
  const isLoaded = useSelect('projectsAge', (age) => age !== undefined);
  const hasProject = useSelect('projects', (projects) => projects.some(({ status }) => status === 'open'));
  return (
    isGuest &&
    isLoaded &&
    !hasProject && <p className={className}>You are in no open project. Ask somebody on the team to add you.</p>
  );
}
