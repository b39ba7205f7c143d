import { getTextColor } from '#core/lib/colors.ts';
import { CSS_COLOR_NAMES } from '#core/lib/cssColors.ts';
import { getNameReduction } from '#core/lib/names.ts';
import type { CompanyUser } from '#core/records/person.ts';

/** The colours that can be chosen by name, each with the initials of whoever has it. */
export function ColorOptions({ people }: { readonly people: readonly CompanyUser[] }) {
  const nameOf = (color: string) => people.find((person) => person.color === color)?.name;
  return (
    <>
      <option value="">Select Color</option>
      {CSS_COLOR_NAMES.map((color) => (
        <option key={color} value={color} style={{ backgroundColor: color, color: getTextColor(color) }}>
          {color}
          {nameOf(color) && `(${getNameReduction(nameOf(color))})`}
        </option>
      ))}
    </>
  );
}
