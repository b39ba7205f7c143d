/**
 * What is sent of a corrected record. Of fields that the server's own record lacks, nobody knows here what they hold: these
 * stay as they are unless they were typed.
 */
export const withoutUnknown = <Form extends object>(form: Form, known: object, changes: object): Partial<Form> =>
  Object.fromEntries(Object.entries(form).filter(([name]) => name in known || name in changes)) as Partial<Form>;
