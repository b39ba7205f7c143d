/*
 * Loads a chosen project and shows its resources and files as thumbnails that open in a carousel.
 * The projects come from the app state, the details from a request that follows the chosen id, and
 * Resources then keeps its own copy of the list.
 */
import { useState } from 'react';
import { FileThumbnail } from '#components/files/thumbnail/FileThumbnail.tsx';
import { EnhancedResourceCarousel } from '#components/files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '#components/files/viewer/viewerSteps.ts';
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import type { Project } from '#core/records/project.ts';
import { loadProjectDetails } from '#core/services/projects.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';

/** The files, links and notes of a project of the signed-in person, with its vault. */
export function ProjectResources() {
  const { projects } = useAppContext().state;
  const [chosen, setChosen] = useState<Pick<Project, 'id'>>();
  // The id is undefined until a project is picked, and the assertion inside the loader relies on
  // the request not starting before then.
  const request = useRequest(chosen?.id, (signal) => loadProjectDetails(chosen!.id, signal));
  return (
    <>
      <ProjectPickerButton projects={projects} selectedProjectId={chosen?.id} onSelect={setChosen} />
      {chosen && (
        <Loaded request={request} skeleton={<div className="tlm-skeleton size-12" />}>
          {({ project }) => <Resources key={project.id} project={project} />}
        </Loaded>
      )}
    </>
  );
}

/**
 * The caller keys this by project id, so another project mounts it anew. Without that key, the
 * files and open index of the previous project would remain, as state reads its initial value
 * once.
 */
function Resources({ project }: { readonly project: Project }) {
  // One list serves thumbnails and carousel, so an index means the same in both: after two
  // resources, the first file has index 2.
  const [files, setFiles] = useState([...project.resources, ...project.files]);
  // -1 lies outside the list and stands for no open file.
  const [openIndex, setOpenIndex] = useState(-1);
  return (
    <>
      {files.map((file, at) => (
        <FileThumbnail key={`${file.resource_type} ${file.id}`} file={file} index={at} onClickItem={setOpenIndex} />
      ))}
      <EnhancedResourceCarousel
        files={files}
        {...viewerSteps(openIndex, setOpenIndex, files.length)}
        onResourceUpdate={setFiles}
        project={project}
      />
    </>
  );
}
