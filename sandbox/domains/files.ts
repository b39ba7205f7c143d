import { type Call, Refusal, type Routes } from '../call.ts';
import { typeOf } from '../staticFiles.ts';

export const files: Routes = {
  // Sent before the record that the files belong to exists, and without a token.
  'POST /tallowmere-api-socket-server/upload': {
    for: 'everyone',
    async answer({ files, store }) {
      if (files.length === 0) throw new Refusal(422, 'No file was sent.');
      return Promise.all(files.map((file) => keep(file, store)));
    },
  },
};

async function keep(file: File, store: Call['store']) {
  const path = await store.keep(file.name, new Uint8Array(await file.arrayBuffer()));
  const type = file.type || typeOf(file.name);
  const thumbnail = type.startsWith('image/') ? path : null;
  return { file_path: path, filename: path, thumbnail_path: thumbnail, thumbnail, name: file.name, type };
}
