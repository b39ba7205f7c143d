/** Whether a record says all of this. */
export const hasFields = <Value extends object>(value: Value, fields: Partial<Value>): boolean =>
  Object.entries(fields).every(([name, field]) => value[name as keyof Value] === field);
