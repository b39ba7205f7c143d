import { useContext, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { NOT_OPENED, OnDemand } from '#ui/loading/onDemand.tsx';
import type { ViewedResource } from '../viewedResource.ts';
import { ResourceCarousel, type ResourceCarouselProps } from './ResourceCarousel.tsx';
import { VaultSectionContext, type VaultSectionProps, ViewerDock } from './viewerDock.ts';

interface EnhancedResourceCarouselProps<Resource extends ViewedResource> extends ResourceCarouselProps<Resource> {
  /** The project that the entries belong to. Without one the viewer shows nothing of a vault. */
  readonly project?: Pick<Project, 'id'> | null;
}

/** The viewer of files, links and notes that every page opens, with what the project's vault holds for the one on show. */
export function EnhancedResourceCarousel<Resource extends ViewedResource>({
  project,
  ...viewer
}: EnhancedResourceCarouselProps<Resource>) {
  const [isExpanded, setIsExpanded] = useState(true);
  const { id, resource_type: type } = viewer.files[viewer.openIndex] ?? {};
  const hasVault = project?.id && id && (type === 'project_resource' || type === 'file'); // servers may know others
  const vault = hasVault && (
    <VaultDock projectId={String(project.id)} id={id} type={type} isExpanded={isExpanded} onToggle={setIsExpanded} />
  );
  return (
    <ViewerDock value={vault}>
      <ResourceCarousel {...viewer} />
    </ViewerDock>
  );
}

function VaultDock(props: VaultSectionProps) {
  const load = useContext(VaultSectionContext);
  const isOn = useSelect('companySettings', ({ vault_enabled }) => vault_enabled !== false);
  if (!load || !isOn) return null;
  return (
    <ErrorBoundary
      label="vault-section"
      fallback={() => (
        <FailureNotice className="flex-none rounded-none">
          {NOT_OPENED.fallbackTitle}. {NOT_OPENED.fallbackMessage}
        </FailureNotice>
      )}
    >
      <OnDemand load={load} props={props} />
    </ErrorBoundary>
  );
}
