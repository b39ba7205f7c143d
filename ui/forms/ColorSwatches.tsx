import { type ComponentProps, useId } from 'react';
import { AVATAR_COLORS } from '#core/lib/colors.ts';
import { CustomColor } from './CustomColor.tsx';

interface ColorSwatchesProps extends Pick<ComponentProps<'input'>, 'id' | 'aria-invalid' | 'aria-describedby'> {
  /** Names the choice. */
  readonly label: string;
  /** "#" and six digits, as a rule; the text field passes on what is typed, unchecked. */
  readonly value: string;
  readonly onChange: (color: string) => void;
}

/** What a `ColorPicker` offers, in view at once: for a place where a colour is the one thing to choose. */
export function ColorSwatches({ label, id, value, onChange, ...field }: ColorSwatchesProps) {
  const group = useId();
  return (
    <div className="@container flex flex-wrap items-center gap-x-6 gap-y-3">
      <div
        id={id}
        role="radiogroup"
        aria-label={label}
        // The 18 colours fill their lines.
        className="grid grid-cols-[repeat(6,auto)] gap-1.5 forced-color-adjust-none @min-[420px]:grid-cols-[repeat(9,auto)] pointer-fine:@min-[606px]:grid-cols-[repeat(18,auto)]"
      >
        {AVATAR_COLORS.map((color) => (
          <input
            key={color}
            type="radio"
            name={group}
            aria-label={color}
            title={color}
            className="size-7 cursor-pointer appearance-none rounded-control ring-offset-2 ring-offset-surface checked:ring-2 checked:ring-primary-ink focus-visible:outline-2 focus-visible:outline-offset-5 focus-visible:outline-primary-ink pointer-coarse:size-10"
            style={{ backgroundColor: color }}
            checked={color.toLowerCase() === value.toLowerCase()}
            onChange={() => onChange(color)}
          />
        ))}
      </div>
      <CustomColor {...field} value={value} onChange={onChange} />
    </div>
  );
}
