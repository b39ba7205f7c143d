import { memo } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Client } from '#core/records/client.ts';

/** A client's letters on its colour, and its name. Only those that have changed are drawn again. */
export const PipelineCard = memo(function PipelineCard({ client }: { readonly client: Client }) {
  const color = client.color || DEFAULT_CLIENT_COLOR;
  return (
    <span className="flex min-h-7 min-w-0 items-center gap-2.5 font-medium">
      <span
        className="tlm-project flex-none forced-color-adjust-none"
        style={{ backgroundColor: color, color: getTextColor(color) }}
      >
        {[...client.name.trim()].slice(0, 2).join('').toUpperCase() || '?'}
      </span>
      <span className="truncate" title={client.name}>
        {client.name}
      </span>
    </span>
  );
}, isEqualObject);
