/** Rows that stand in the open document alone. */
export function NewRowLines() {
  return null;
}
