/** Tells the buttons of many rows apart for who doesn't see the row: "Start timer: Send the pin colours". */
export function rowLabel(action: string, subject: string | null | undefined): string {
  return subject ? `${action}: ${subject}` : action;
}
