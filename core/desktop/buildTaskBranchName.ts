/**
 * Makes a branch name from the first eight characters of a task's id and a slug of its title, cut
 * between whole words.
 */
const LONGEST = 50;

/** Mean nothing at the end of a name that was cut off. */
const STOP_WORDS = new Set(
  'a an the and or but in on at to for of with by from as is are was were be been being'.split(' '),
);

/** "task-3f9c2a1b-fix-the-login-page" */
export function buildTaskBranchName(taskId: string, title: string | null): string {
  return `task-${taskId.slice(0, 8)}-${slugOf(title ?? '') || 'untitled'}`;
}

function slugOf(title: string): string {
  const words = title.toLowerCase().match(/[a-z0-9]+/g) ?? [];
  const tooMany = words.findIndex((_, at) => words.slice(0, at + 1).join('-').length > LONGEST);
  const taken = tooMany < 0 ? words : words.slice(0, tooMany);
  // The first word stays even if it is a stop word: "The" gives "the".
  while (taken.length > 1 && STOP_WORDS.has(taken.at(-1)!)) taken.pop();
  return taken.join('-');
}
