import type { Project } from '#core/records/project.ts';
import type { ViewedResource } from '../viewedResource.ts';
import { ResourceCarousel, type ResourceCarouselProps } from './ResourceCarousel.tsx';

interface EnhancedResourceCarouselProps<Resource extends ViewedResource> extends ResourceCarouselProps<Resource> {
  /** The project that the entries belong to. */
  readonly project?: Pick<Project, 'id'> | null;
}

/** The viewer of files, links and notes that every page opens. */
export function EnhancedResourceCarousel<Resource extends ViewedResource>({
  project: _project, // the logins and notes that its vault holds for the entry will lie along the viewer's lower edge
  ...viewer
}: EnhancedResourceCarouselProps<Resource>) {
  return <ResourceCarousel {...viewer} />;
}
