import type { ProjectResource } from '#core/records/project.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { text } from '../../sentFields.ts';
import { typeOf } from '../../staticFiles.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { placeOf, refuse, visibleResources } from './resources.ts';

export const files: Routes = {
  // Sent before the record that the files belong to exists, and without a token.
  'POST /tallowmere-api-socket-server/upload': {
    for: 'everyone',
    async answer({ files, store }) {
      if (files.length === 0) throw new Refusal(422, 'No file was sent.');
      return Promise.all(files.map((file) => keep(file, store)));
    },
  },

  'PUT project-files/<id>/meta': {
    for: 'staff',
    answer(call) {
      const { name, description } = call.sent;
      if (name !== undefined && !text(name)) refuse('name', 'A file needs a name.');
      findFile(call).change({
        ...(name !== undefined && { name: String(name) }),
        ...(description !== undefined && { description: text(description), instructions: text(description) }),
        ...placeOf(call),
      });
      return {};
    },
  },

  'GET file/<id>/markdown': {
    for: 'signed-in',
    async answer(call) {
      const content = found(await call.store.read(findMarkdown(call).file_path ?? ''), 'File');
      return { content: new TextDecoder().decode(content) };
    },
  },

  // The text gets an address of its own, so that a message which links the former one still shows what was sent.
  'POST file/<id>/markdown': {
    for: 'staff',
    async answer(call) {
      const { content } = call.sent;
      if (typeof content !== 'string') refuse('content', 'The text is missing.');
      const path = await call.store.keep(findMarkdown(call).name, new TextEncoder().encode(content));
      findMarkdown(call).change({ file_path: path, filename: path });
      return {};
    },
  },
};

async function keep(file: File, store: Call['store']) {
  const path = await store.keep(file.name, new Uint8Array(await file.arrayBuffer()));
  const type = file.type || typeOf(file.name);
  const thumbnail = type.startsWith('image/') ? path : null;
  return { file_path: path, filename: path, thumbnail_path: thumbnail, thumbnail, name: file.name, type };
}

interface StoredFile {
  readonly name: string;
  readonly file_path: string | null;
  readonly change: (fields: Partial<ProjectResource>) => void;
}

/** An entry of a project, or a file of a task, that the person sees; they are numbered together. */
function findFile(call: Call): StoredFile {
  const { projectResources, tasks } = call.records;
  const isIt = (file: { readonly id: number }) => file.id === Number(call.path.id);
  const resource = visibleResources(call).find(isIt);
  if (resource) return { ...resource, change: (fields) => void change(projectResources, resource, fields) };

  const task = visibleTasks(call).find((row) => row.files.some(isIt));
  const file = found(task?.files.find(isIt), 'File');
  const changed = (fields: object) => task!.files.map((other) => (other === file ? { ...file, ...fields } : other));
  return { ...file, change: (fields) => void change(tasks, task!, { files: changed(fields) }) };
}

function findMarkdown(call: Call): StoredFile {
  const file = findFile(call);
  return /\.md$/i.test(file.name) ? file : refuse('id', 'That is no Markdown file.');
}
