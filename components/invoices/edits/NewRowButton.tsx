/** Adds a row that stands in the open document alone. */
export function NewRowButton() {
  return null;
}
