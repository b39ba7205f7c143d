/*
 * Shows the current colour as a button that opens a panel with a fixed palette and a free choice.
 * The owner keeps the colour and gets each change through `onChange`; only whether the panel is
 * open is kept here. A palette pick reports and closes, while the custom fields report and leave
 * the panel open, since a colour being typed arrives in many steps.
 */
import { Check } from 'lucide-react';
import { type ComponentProps, useLayoutEffect, useRef, useState } from 'react';
import { AVATAR_COLORS } from '#core/lib/colors.ts';
import { Dropdown } from '../overlay/Dropdown.tsx';
import { CustomColor } from './CustomColor.tsx';

interface ColorPickerProps extends Pick<ComponentProps<'button'>, 'id' | 'aria-invalid' | 'aria-describedby'> {
  /** "#" and six digits, as a rule; the text field passes on what is typed, unchecked. */
  readonly value: string | null | undefined;
  readonly onChange: (color: string) => void;
  readonly disabled?: boolean;
  readonly size?: keyof typeof SIZES;
}

/** In pixels. */
const SIZES = {
  sm: { swatch: 24, cell: 20, tick: 12 },
  md: { swatch: 32, cell: 24, tick: 16 },
  lg: { swatch: 40, cell: 32, tick: 20 },
} as const;

/**
 * Painted where there is no value; it is never reported as a choice.
 */
const NO_COLOR = '#e5e7eb';

/** A swatch that opens the colours of people and clients, and a free choice below them. */
export function ColorPicker({ value, onChange, disabled = false, size = 'md', ...control }: ColorPickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  const swatch = useRef<HTMLButtonElement>(null);
  // A size outside the table falls back to the medium one: a swatch of 32 pixels, palette cells of
  // at most 24 and a tick of 16.
  const { swatch: width, cell, tick } = SIZES[size] ?? SIZES.md;
  const close = () => setIsOpen(false);
  // For the palette only. The custom fields get `onChange` itself, or the panel would close at the
  // first typed letter.
  const pick = (color: string) => {
    onChange(color);
    close();
  };
  return (
    <>
      <button
        {...control}
        ref={swatch}
        type="button"
        title="Click to change color"
        aria-label={value ? `Color ${value}` : 'No color'}
        aria-expanded={isOpen}
        disabled={disabled}
        className="shrink-0 rounded-control border-2 forced-color-adjust-none border-fill-strong transition-colors enabled:hover:border-field disabled:cursor-not-allowed disabled:opacity-50"
        style={{ width, height: width, backgroundColor: value || NO_COLOR }}
        onClick={() => setIsOpen(!isOpen)}
      />
      <Dropdown
        isOpen={isOpen && !disabled}
        label="Color"
        trigger={swatch}
        onClose={close}
        gap={8}
        className="tlm-menu min-w-60 p-3"
      >
        <Palette value={value} cell={cell} tick={tick} onPick={pick} />
        <hr className="my-3" />
        <CustomColor value={value ?? ''} onChange={onChange} />
      </Dropdown>
    </>
  );
}

interface PaletteProps {
  readonly value: string | null | undefined;
  readonly cell: number;
  readonly tick: number;
  readonly onPick: (color: string) => void;
}

/**
 * Marks a colour as chosen only where its text equals the value exactly, so "#2196f3" doesn't
 * press "#2196F3".
 */
function Palette({ value, cell, tick, onPick }: PaletteProps) {
  const grid = useRef<HTMLDivElement>(null);
  // Runs once, when the palette appears, to bring the keyboard into the panel. Were it to run
  // after each change of the value, it would pull the focus out of the custom field while someone
  // types there.
  useLayoutEffect(() => {
    // The chosen colour gets the focus; where none is pressed, as with an empty or custom value,
    // the first one does.
    const first =
      grid.current!.querySelector<HTMLElement>('[aria-pressed="true"]') ?? grid.current!.querySelector('button');
    first?.focus({ preventScroll: true });
  }, []);
  return (
    <div
      ref={grid}
      className="grid gap-2 forced-color-adjust-none"
      style={{ gridTemplateColumns: `repeat(8, minmax(0, ${cell}px))` }}
    >
      {AVATAR_COLORS.map((color) => (
        <button
          key={color}
          type="button"
          title={color}
          aria-pressed={color === value}
          className="flex aspect-square items-center justify-center rounded-chip border border-line text-white transition-transform hover:scale-110"
          style={{ backgroundColor: color }}
          onClick={() => onPick(color)}
        >
          {color === value && <Check size={tick} strokeWidth={3} className="drop-shadow-[0_0_1.5px_#000000b3]" />}
        </button>
      ))}
    </div>
  );
}
