import { useContext, useMemo, useState } from 'react';
import { FeaturedResources } from '#components/files/thumbnail/FeaturedResources.tsx';
import { EnhancedResourceCarousel } from '#components/files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '#components/files/viewer/viewerSteps.ts';
import { resourcesOf, splitResources } from '#core/projects/resources.ts';
import type { Project, ProjectResource } from '#core/records/project.ts';
import { StoreContext } from '#core/store/useAppContext.ts';

/** What the project puts forward of its files, links and notes. The viewer leads through all of them. */
export function ProjectFiles({ project }: { readonly project: Project }) {
  const store = useContext(StoreContext)!;
  const resources = useMemo(() => resourcesOf(project), [project]);
  const [open, setOpen] = useState(-1);

  const takeSaved = (entries: readonly ProjectResource[]) =>
    store.setItemFn('selectedProject', (now) =>
      now?.id === project.id ? { ...now, ...splitResources(entries) } : now,
    );
  return (
    <>
      <FeaturedResources resources={resources} onOpen={(entry) => setOpen(resources.indexOf(entry))} />
      <EnhancedResourceCarousel
        files={resources}
        project={project}
        onResourceUpdate={takeSaved}
        {...viewerSteps(open, setOpen, resources.length)}
      />
    </>
  );
}
