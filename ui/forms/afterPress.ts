/** Does at once, or after the press under way, what moves others: a button would slip away from under the pointer. */
export function afterPress(run: () => void): void {
  if (document.documentElement.matches(':active')) window.addEventListener('click', run, { once: true });
  else run();
}
