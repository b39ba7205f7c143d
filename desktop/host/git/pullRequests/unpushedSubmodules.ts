/** The list with which git refuses a push, since others could not check out its commits. */
const REFUSAL = /submodule paths contain changes that can\s+not be found on any remote:\n((?: {2}.*\n)+)/;

/** The submodules over which a push was refused: they have commits that no remote has. */
export function unpushedSubmodules(refusal: string): readonly string[] {
  const lines = REFUSAL.exec(refusal)?.[1]?.trimEnd().split('\n') ?? [];
  return lines.map((line) => line.slice(2));
}
