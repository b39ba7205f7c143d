import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { Client } from '#core/records/client.ts';

/** The colour of a client before its name. */
export function ClientSquare({ color }: Pick<Client, 'color'>) {
  return (
    <span
      className={`size-3 flex-none rounded-[3px] ${color ? '' : 'ring-1 ring-field'}`}
      style={{ background: color || DEFAULT_CLIENT_COLOR }}
    />
  );
}
