/*
 * Offers staff the list of tools whose exports can be imported and previews one uploaded export.
 * For a preview, the path picks the tool first, then `readExport` reads the file, and
 * `previewExport` gets the result with the tool's name and the caller's zone.
 */
import type { ImportSource } from '#core/records/import.ts';
import { found, Refusal, type Routes } from '../../../call.ts';
import { ownZone } from '../../../zones.ts';
import { previewExport } from './previewExport.ts';
import { readExport } from './readExport.ts';

const SOURCES: readonly ImportSource[] = [
  { id: 'clickup', display_name: 'ClickUp', export_format: 'csv' },
  { id: 'monday', display_name: 'monday.com', export_format: 'xlsx' },
  { id: 'notion', display_name: 'Notion', export_format: 'csv' },
  { id: 'other', display_name: 'Other tool' },
];

export const toolImports: Routes = {
  'GET import/sources': { for: 'staff', answer: () => ({ sources: SOURCES }) },

  'POST import/<sourceId>/preview': {
    for: 'staff',
    async answer(call) {
      const { path, files } = call;
      const source = found(
        SOURCES.find(({ id }) => id === path.sourceId),
        'Tool',
      );
      const [file] = files;
      if (!file) throw new Refusal(422, 'The file is missing.');
      const read = await readExport(file);
      const preview = previewExport(read, source.display_name, ownZone(call));
      // Only a file sent under 'other' in which `readExport` recognised no tool gets the note
      // added; under 'notion', say, the preview goes out as it came.
      const isUnknown = source.id === 'other' && !read.tool;
      return isUnknown ? { ...preview, diagnostics: [WITHOUT_MODEL] } : preview;
    },
  },
};

/** The real server asks a model about such a file. */
const WITHOUT_MODEL = 'This local server went by the names of the columns alone.';
