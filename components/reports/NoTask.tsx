/** In place of a task's title, which on phones stands first in its row. */
export function NoTask() {
  return <span className="font-normal text-ink-3 md:hidden">No task</span>;
}
