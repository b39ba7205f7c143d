import { FolderOpen } from 'lucide-react';
import { useIsGuest } from '#components/people/useIsGuest.ts';

/** In place of a project's tasks where the strip is empty. */
export function NoProjects({ hasClosed }: { readonly hasClosed: boolean }) {
  const isGuest = useIsGuest();
  return (
    <section className="tlm-empty">
      <FolderOpen className="tlm-i" />
      <strong>{hasClosed ? 'No open projects' : 'No projects yet'}</strong>
      <p>
        {hasClosed
          ? 'Turn on “Inactive” to see the closed ones.'
          : isGuest
            ? 'A project stands here as soon as somebody adds you to it.'
            : 'Add one above, or import those that you have.'}
      </p>
    </section>
  );
}
