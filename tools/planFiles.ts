interface Graph {
  /** The modules that one imports as it starts. */
  readonly importsOf: (module: string) => readonly string[];
  readonly sizeOf: (module: string) => number;
}

interface File {
  /** The places in the list of those parts that need it. */
  readonly parts: readonly number[];
  /** The same as bits. */
  readonly users: bigint;
  readonly modules: string[];
  size: number;
}

/**
 * Puts modules into files by the parts of a program that need them, so that a part loads little else. A file smaller than
 * `small` isn't worth its request: its modules go along with those that some more parts need.
 */
export function planFiles(parts: readonly (readonly string[])[], graph: Graph, small: number): readonly File[] {
  const users = new Map<string, bigint>();
  /** Whoever needs a module needs its imports, too. So no two files ever wait for each other. */
  const addUsers = (modules: readonly string[], added: bigint) => {
    const open = [...modules];
    for (let module = open.pop(); module !== undefined; module = open.pop()) {
      const known = users.get(module) ?? 0n;
      if ((known | added) === known) continue;
      users.set(module, known | added);
      open.push(...graph.importsOf(module));
    }
  };
  parts.forEach((modules, at) => addUsers(modules, 1n << BigInt(at)));

  for (;;) {
    const files = filesBy(users, graph.sizeOf);
    const joined = files.find((file) => file.size < small && file.parts.length > 1 && nextLarger(file, files));
    if (!joined) return files;
    addUsers(joined.modules, nextLarger(joined, files)!.users);
  }
}

/** The smallest first. */
function filesBy(users: ReadonlyMap<string, bigint>, sizeOf: Graph['sizeOf']): File[] {
  const files = new Map<bigint, File>();
  for (const [module, bits] of users) {
    const file = files.get(bits) ?? { parts: partsIn(bits), users: bits, modules: [], size: 0 };
    files.set(bits, file);
    file.modules.push(module);
    file.size += sizeOf(module);
  }
  return [...files.values()].sort((one, other) => one.size - other.size);
}

/** The file that all users of this one need as well, with as few others as can be. */
function nextLarger({ users }: File, files: readonly File[]): File | undefined {
  return files
    .filter((other) => other.users !== users && (other.users | users) === other.users)
    .sort((one, other) => one.parts.length - other.parts.length)[0];
}

function partsIn(bits: bigint): number[] {
  return [...bits.toString(2)].reverse().flatMap((bit, part) => (bit === '1' ? part : []));
}
