import { FileThumbnail } from '#components/files/FileThumbnail.tsx';
import { resources } from './sample.ts';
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
    </>
  );
}
