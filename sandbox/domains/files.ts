/*
 * Takes in uploaded bytes before any record refers to them, and later renames, redescribes, reads
 * or rewrites the files that records point to. The upload route stores bytes and returns the
 * fields that describe them. The other routes start from findFile, which searches visible
 * resources, then visible tasks, and hands back one shape with its own `change`, so they need not
 * know which collection holds the file.
 */
import type { TaskFile } from '#core/records/task.ts';
import { type Call, found, Refusal, type Routes } from '../call.ts';
import { change } from '../rows.ts';
import { typeOf } from '../staticFiles.ts';
import { placeOf, refuse, textOf, visibleResources } from './resources.ts';
import { visibleTasks } from './tasks.ts';

export const files: Routes = {
  // Sent before the record that the files belong to exists, and without a token.
  'POST /tallowmere-api-socket-server/upload': {
    for: 'everyone',
    async answer({ files, store }) {
      if (files.length === 0) throw new Refusal(422, 'No file was sent.');
      // The answers keep the order in which the files were sent, and one failed write fails the
      // whole request.
      return Promise.all(files.map((file) => keep(file, store)));
    },
  },

  'PUT project-files/<id>/meta': {
    for: 'staff',
    answer(call) {
      const { name, description } = call.sent;
      if (name !== undefined && !textOf(name)) refuse('name', 'A file needs a name.');
      // Spreading `false` adds nothing, so a field that was not sent keeps its value. A
      // description goes into two fields, which keeps them alike.
      findFile(call).change({
        ...(name !== undefined && { name: String(name) }),
        ...(description !== undefined && { description: textOf(description), instructions: textOf(description) }),
        ...placeOf(call),
      });
      return {};
    },
  },

  'GET file/<id>/markdown': {
    for: 'signed-in',
    async answer(call) {
      // findMarkdown runs first, so the store is read only for a file that the person sees and
      // whose name ends in ".md".
      const content = found(await call.store.read(findMarkdown(call).file_path), 'File');
      return { content: new TextDecoder().decode(content) };
    },
  },

  // The text gets an address of its own, so that a message which links the former one still shows what was sent.
  'POST file/<id>/markdown': {
    for: 'staff',
    async answer(call) {
      const { content } = call.sent;
      if (typeof content !== 'string') refuse('content', 'The text is missing.');
      const file = findMarkdown(call);
      // The write comes before the change: if it fails, the record still points to the former
      // text. An empty string is accepted as content.
      const path = await call.store.keep(file.name, new TextEncoder().encode(content));
      file.change({ file_path: path, filename: path });
      return {};
    },
  },
};

async function keep(file: File, store: Call['store']) {
  const path = await store.keep(file.name, new Uint8Array(await file.arrayBuffer()));
  const type = file.type || typeOf(file.name);
  // An image serves as its own thumbnail; other types get null.
  const thumbnail = type.startsWith('image/') ? path : null;
  return { file_path: path, filename: path, thumbnail_path: thumbnail, thumbnail, name: file.name, type };
}

interface StoredFile {
  readonly name: string;
  readonly file_path: string;
  readonly change: (fields: Partial<TaskFile>) => void;
}

/** A file of a project or of a task that the person sees; they are numbered together. */
function findFile(call: Call): StoredFile {
  const { records } = call;
  const id = Number(call.path.id);
  const resource = visibleResources(call).find((row) => row.id === id);
  // Resources and tasks share one range of ids, so a resource without a stored file falls through
  // to the search of tasks.
  if (resource?.file_path) {
    return {
      name: resource.name,
      file_path: resource.file_path,
      change(fields) {
        const row = records.projectResources.find((other) => other.id === id)!;
        change(records.projectResources, row, fields);
      },
    };
  }
  const task = visibleTasks(call).find((row) => row.files.some((file) => file.id === id));
  const { name, file_path } = found(
    task?.files.find((file) => file.id === id),
    'File',
  );
  return {
    name,
    file_path: file_path!,
    change(fields) {
      const row = records.tasks.find((other) => other.id === task!.id)!;
      // A task's files are nested in its row, so changing one means writing a new list with the
      // others as they were.
      change(records.tasks, row, { files: row.files.map((file) => (file.id === id ? { ...file, ...fields } : file)) });
    },
  };
}

function findMarkdown(call: Call): StoredFile {
  const file = findFile(call);
  return /\.md$/i.test(file.name) ? file : refuse('id', 'That is no Markdown file.');
}
