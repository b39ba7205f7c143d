import type { Column } from './column.ts';

/** The head of a cell on phones, where its column names one that stands there. */
export function phoneLabel<Row>({ head, onPhone }: Pick<Column<Row>, 'head' | 'onPhone'>): string | undefined {
  return (onPhone === 'fact' || onPhone === 'third') && typeof head === 'string' ? head : undefined;
}
