import { type ComponentProps, useMemo } from 'react';
import { listTimeZones } from '#core/lib/timeZones.ts';
import { SelectInput } from './SelectInput.tsx';

interface ZoneSelectProps extends Omit<ComponentProps<typeof SelectInput>, 'value' | 'children'> {
  readonly value: string;
  /** What the choice of no zone says. */
  readonly none: string;
}

/** Chooses a time zone by its name, such as "Europe/Paris". */
export function ZoneSelect({ value, none, ...others }: ZoneSelectProps) {
  const zones = useMemo(() => listTimeZones(value), [value]);
  return (
    <SelectInput {...others} value={value}>
      <option value="">{none}</option>
      {zones.map((zone) => (
        <option key={zone}>{zone}</option>
      ))}
    </SelectInput>
  );
}
