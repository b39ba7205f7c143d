import { resolve } from 'node:path';
import type { Rolldown } from 'vite';
import { planFiles } from './planFiles.ts';

const MAIN = 'app/main.tsx';

/** What the client fetches by itself, all of a row at once. */
const TOGETHER = [
  // As soon as the page is there.
  [
    'app/shell/DeferredShell.tsx',
    'app/shell/drawers/RunningTimer.tsx',
    'core/realtime/receiveEvents.ts',
    'ui/toasts/drawToast.tsx',
  ],
  // A moment later, so that a task opens without a wait.
  [
    'components/tasks/create/NewTaskModal.tsx',
    'components/tasks/frame/TaskProjectModal.tsx',
    'app/shell/chats/task/TaskChatDrawer.tsx',
  ],
];

/** Characters of source code that are worth a request. */
const SMALL = 15_000;

/**
 * Names the files of what is loaded on demand; none for modules that a single part needs. Left alone, the build makes a
 * file for each set of parts that share something, and a page waits for a hundred of them.
 */
export function joinParts(): Rolldown.CodeSplittingNameFunction {
  let names: ReadonlyMap<string, string> | undefined;
  return (module, build) => {
    names ??= nameFiles((id) => build.getModuleInfo(id));
    return names.get(module);
  };
}

function nameFiles(infoOf: Rolldown.GetModuleInfo): ReadonlyMap<string, string> {
  const main = resolve(MAIN);
  if (!infoOf(main)) return new Map(); // another build, such as that of a bench
  const importsOf = remembered((id) => infoOf(id)?.importedIds ?? []);
  const loadsOf = remembered((id) => infoOf(id)?.dynamicallyImportedIds ?? []);
  const sizeOf = remembered((id) => infoOf(id)?.code?.length ?? 0);

  const atStart = reachedFrom(main, importsOf);
  const all = reachedFrom(main, (id) => [...importsOf(id), ...loadsOf(id)]);
  const onDemand = new Set([...all].flatMap(loadsOf));
  const together = TOGETHER.map((files) => files.map((file) => resolve(file)));
  const missing = together.flat().filter((file) => !onDemand.delete(file));
  if (missing.length > 0) throw new Error(`Nothing loads ${missing.join(', ')} on demand.`);

  const graph = {
    importsOf: remembered((id) => importsOf(id).filter((imported) => !atStart.has(imported))),
    sizeOf,
  };
  const alone = [...onDemand].filter((id) => !atStart.has(id)).map((id) => [id]);
  const files = planFiles([...together, ...alone], graph, SMALL);
  const names = new Map<string, string>();
  for (const [at, { parts, modules }] of files.entries()) {
    const isOfOnePart = parts.length === 1 && parts[0]! >= together.length;
    if (!isOfOnePart) for (const id of modules) names.set(id, `shared${at}`);
  }
  return names;
}

function reachedFrom(start: string, next: (id: string) => readonly string[]): ReadonlySet<string> {
  const reached = new Set([start]);
  for (const id of reached) for (const other of next(id)) reached.add(other); // which the loop comes to, too
  return reached;
}

/** The build takes long to tell of a module. */
function remembered<Value>(read: (id: string) => Value): (id: string) => Value {
  const known = new Map<string, Value>();
  return (id) => {
    if (!known.has(id)) known.set(id, read(id));
    return known.get(id)!;
  };
}
