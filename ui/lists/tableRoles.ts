/** Elements of a table whose display is changed by CSS, as on phones, lose their roles in some browsers. These keep them. */
export const TABLE = { role: 'table' } as const;
export const ROW_GROUP = { role: 'rowgroup' } as const;
export const ROW = { role: 'row' } as const;
export const HEAD = { role: 'columnheader' } as const;
export const CELL = { role: 'cell' } as const;
