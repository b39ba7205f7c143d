/**
 * What is sent of a corrected record. Of fields that the server's own record lacks, nobody knows here what they hold: these
 * stay as they are unless they were typed.
 */
export const withoutUnknown = <Form extends object>(form: Form, sent: object, changes: object): Partial<Form> =>
  Object.fromEntries(Object.entries(form).filter(([name]) => name in sent || name in changes)) as Partial<Form>;
