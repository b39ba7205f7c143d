/*
 * Brings the stored files of a project in line with a sent list. Rows that the list still names
 * stay untouched, files missing from it are dropped, and unknown ones are appended with new ids
 * and places. The whole projectResources array is replaced at once, so rows of other projects and
 * other resource types have to be carried over too.
 */
import type { Attachment } from '#core/records/attachment.ts';
import type { ProjectResource } from '#core/records/project.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { nextFileId } from '../tasks/taskFiles.ts';
import type { ProjectResourceRow, ProjectRow } from './projectRecords.ts';
import { nextPlace } from './resources.ts';

/** Links and notes have requests of their own, so that a save leaves them alone. */
type Sent = Partial<Attachment & Pick<ProjectResource, 'resource_type' | 'is_featured'>>;

/** A project's files from the whole list as it was sent: those that it had stay as they are. */
export function saveFiles({ id: project_id }: ProjectRow, { records, sent, clock }: Call): void {
  // A save that sends no list leaves the files alone, while an empty list removes them all.
  if (!Array.isArray(sent.attachments)) return;
  const attachments = (sent.attachments as readonly Sent[]).filter((file) => file.resource_type !== 'project_resource');
  const isFile = (row: ProjectResourceRow) => row.project_id === project_id && row.resource_type === 'file';
  const pathOf = (file: Sent) => file.file_path || file.filename;
  // A sent id decides alone, even when the path differs; the path counts when no id came.
  const isSame = (file: Sent) => (row: ProjectResourceRow) =>
    file.id === undefined ? row.file_path === pathOf(file) : row.id === file.id;

  const staying = records.projectResources.filter(
    (row) => !isFile(row) || attachments.some((file) => isSame(file)(row)),
  );
  // Both are read once, before the new rows exist, and the index sets the rows apart: from firstId
  // 40, three files get 40, 41 and 42.
  const firstId = nextFileId(records);
  const firstPlace = nextPlace(project_id, records);
  // An entry without a path or filename is skipped, which is why the path can be asserted below.
  const added = attachments.filter((file) => pathOf(file) && !staying.some((row) => isFile(row) && isSame(file)(row)));
  records.projectResources = [
    ...staying,
    ...added.map((file, index): ProjectResourceRow => {
      const path = pathOf(file)!;
      return {
        id: firstId + index,
        project_id,
        name: file.name ?? path,
        filename: path,
        file_path: path,
        thumbnail: file.thumbnail_path ?? file.thumbnail ?? null,
        url: null,
        label: null,
        type: file.type ?? '',
        body: null,
        description: file.description ?? null,
        instructions: file.description ?? null,
        preview: file.preview ?? null,
        resource_type: 'file',
        sort_order: firstPlace + index,
        is_featured: file.is_featured ?? true,
        created_at: serverTime(clock.now()),
      };
    }),
  ];
}
