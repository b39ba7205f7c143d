/** A person's picture with the fields that have a value beside it. */
export function pictureForm(picture: File | null | undefined, fields: object): FormData {
  const form = new FormData();
  if (picture) form.append('avatar', picture);
  for (const [name, value] of Object.entries(fields)) {
    if (value !== null && value !== undefined) form.append(name, String(value));
  }
  return form;
}
