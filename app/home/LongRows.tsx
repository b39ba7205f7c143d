import type { ReactNode } from 'react';
import { LongList } from '#ui/lists/LongList.tsx';

export interface CardRows {
  readonly label: string;
  readonly rows: readonly { readonly id: string; readonly row: ReactNode }[];
}

/** The rows of a card that holds hundreds: only those in view are drawn. */
export default function LongRows({ label, rows }: CardRows) {
  return (
    <LongList label={label} items={rows} rowHeight={48} isMeasured>
      {({ row }) => row}
    </LongList>
  );
}
