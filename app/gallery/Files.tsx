import { useState } from 'react';
import { FileThumbnail } from '#components/files/thumbnail/FileThumbnail.tsx';
import type { ListedFile } from '#components/files/upload/chosenFile.ts';
import { FileUploadField } from '#components/files/upload/FileUploadField.tsx';
import { containsFiles } from '#core/lib/files.ts';
import type { ProjectResource } from '#core/records/project.ts';
import { resources } from '#testing/samples/agency.ts';
import { Specimen } from './Specimen.tsx';

const LONG = `Signed off by the client on Nov 5.

The second page replaces the one in the shared folder; the map in it still shows the old ferry stops, so take that from the sources.`;

export default function Files() {
  return (
    <>
      <Specimen label="Files, links and notes; a badge where there is a description" className="flex flex-wrap gap-2">
        {resources.map((file, index) => (
          <FileThumbnail key={file.id} file={file} index={index} onClickItem={() => {}} />
        ))}
        <FileThumbnail file={{ id: 9, name: 'offer.docx', description: LONG }} onClickItem={() => {}} />
        <FileThumbnail file={{ name: 'Sprint board', type: 'asana', url: 'https://example.test/board' }} />
      </Specimen>
      <Specimen label="Sizes">
        {(['sm', 'md', 'lg'] as const).map((size) => (
          <FileThumbnail key={size} file={resources[1]!} size={size} />
        ))}
      </Specimen>
      <div className="grid items-start gap-5 sm:grid-cols-2">
        <Specimen label="Attaching files" className="">
          <Attachments />
        </Specimen>
        <Specimen label="Beside stored ones" className="">
          <Attachments resources={resources.slice(0, 4)} />
        </Specimen>
      </div>
    </>
  );
}

function Attachments({ resources }: { readonly resources?: readonly ProjectResource[] }) {
  const [files, setFiles] = useState<readonly ListedFile[]>([]);
  const [isDropzoneShown, setIsDropzoneShown] = useState(false);
  const [loading, setLoading] = useState('');
  return (
    <div
      role="presentation"
      className="tlm-card relative p-4"
      aria-busy={loading !== ''}
      onDragEnter={(event) => containsFiles(event) && setIsDropzoneShown(true)}
    >
      <p className="input-label">Resources</p>
      <FileUploadField
        showDropzone={isDropzoneShown}
        setShowDropzone={setIsDropzoneShown}
        files={files}
        setFiles={setFiles}
        resources={resources}
        setLoading={setLoading}
      />
    </div>
  );
}
