/*
 * Shows the resource viewer over a fixed list of files and, for somebody signed in, over the
 * resources of a project as well. A button for each file puts its index into state, and that
 * index, with its setter and the length of the list, becomes the viewer's steps. The list itself
 * is state too, so an update from the viewer reaches both the viewer and the button names.
 */
import { useState } from 'react';
import type { ViewedResource } from '#components/files/viewedResource.ts';
import { EnhancedResourceCarousel } from '#components/files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '#components/files/viewer/viewerSteps.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ProjectResources } from './ProjectResources.tsx';
import { Specimen } from './Specimen.tsx';

/** Of the local server's first project, so that the viewer can save there, and some that show what else there is. */
const FILES: readonly ViewedResource[] = [
  {
    id: 1,
    type: 'link',
    name: 'Staging site',
    filename: 'https://staging.trails.kestrel.example',
    resource_type: 'project_resource',
  },
  {
    id: 2,
    type: 'note',
    name: 'Words we use',
    body: '<p>A <strong>trail</strong> is marked and kept. Everything else is a <strong>path</strong>.</p>',
    resource_type: 'project_resource',
  },
  {
    id: 3,
    type: 'application/pdf',
    name: 'trail-map-brief.pdf',
    filename: 'demo/trail-map-brief.pdf',
    description: 'Agreed with Kestrel before the rebuild.',
    resource_type: 'file',
  },
  { id: 4, type: 'image/png', name: 'pin-colours.png', filename: 'demo/pin-colours.png', resource_type: 'file' },
  {
    id: 5,
    type: 'text/markdown',
    name: 'launch-checklist.md',
    filename: 'demo/launch-checklist.md',
    resource_type: 'file',
  },
  { type: 'video/mp4', name: 'walkthrough.mp4', filename: 'demo/walkthrough.mp4' },
  { type: 'application/zip', name: 'fonts.zip', filename: 'demo/fonts.zip' },
  { type: 'text/markdown', name: 'gone.md', filename: 'demo/gone.md' },
];

export default function ResourceViewer() {
  // Reads the store of the page around it, not a sample store, so the second specimen depends on
  // the real session. The sample files are shown either way.
  const isSignedIn = useAppContext().state.userData !== undefined;
  return (
    <>
      <SampleFiles />
      {isSignedIn && (
        <Specimen label="Those of a project, with the logins and notes that its vault holds">
          <ProjectResources />
        </Specimen>
      )}
    </>
  );
}

function SampleFiles() {
  // Starts from the constant, which is never written to: an update replaces the array in state,
  // and a new mount begins with the original files again.
  const [files, setFiles] = useState(FILES);
  // An index into the files, from 0; -1 stands for none, as before the first press. Pressing the
  // third button sets 2, the PDF.
  const [openIndex, setOpenIndex] = useState(-1);
  return (
    <Specimen label="Opens over the page; step with the arrow keys">
      {files.map(({ name }, at) => (
        <button key={at} type="button" className="tlm-btn btn-secondary" onClick={() => setOpenIndex(at)}>
          {name}
        </button>
      ))}
      <EnhancedResourceCarousel
        files={files}
        {...viewerSteps(openIndex, setOpenIndex, files.length)}
        onResourceUpdate={setFiles}
      />
    </Specimen>
  );
}
