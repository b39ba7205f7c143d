import { useMemo } from 'react';
import { getTextColor } from '#core/lib/colors.ts';
import { CSS_COLOR_NAMES } from '#core/lib/cssColors.ts';
import { getNameReduction } from '#core/lib/names.ts';
import type { CompanyUser } from '#core/records/person.ts';

/** The colours that can be chosen by name, each with the initials of whoever has it. */
export function ColorOptions({ people }: { readonly people: readonly CompanyUser[] }) {
  const names = useMemo(() => new Map(people.toReversed().map(({ color, name }) => [color, name])), [people]); // of the first
  return (
    <>
      <option value="">Select Color</option>
      {CSS_COLOR_NAMES.map((color) => (
        <option key={color} value={color} style={{ backgroundColor: color, color: getTextColor(color) }}>
          {color}
          {names.get(color) && `(${getNameReduction(names.get(color))})`}
        </option>
      ))}
    </>
  );
}
