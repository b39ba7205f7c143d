import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { Client } from '#core/records/client.ts';

interface ClientMarkProps extends Pick<Client, 'color'> {
  readonly isRound?: boolean;
}

/** The colour of a client before its name. */
export function ClientMark({ color, isRound = false }: ClientMarkProps) {
  return (
    <i
      className={`size-3 flex-none forced-color-adjust-none ${isRound ? 'rounded-full' : 'rounded-[3px]'} ${color ? '' : 'ring-1 ring-field'}`}
      style={{ backgroundColor: color || DEFAULT_CLIENT_COLOR }}
    />
  );
}
