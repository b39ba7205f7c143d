/*
 * Shows the present state against the limit as icons, pills, text, bars, pips and rings. Colour
 * and wording come from the tone style that the caller passes in, while the figures come from the
 * sample. Small helpers are shared between designs: one caps the percent for bars and rings, one
 * words the pills, and one sets a sign beside the remaining text.
 */
import { CircleCheck, CircleMinus, type LucideIcon, OctagonX, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { getTextColor } from '#core/lib/colors.ts';
import { Bar } from './Bar.tsx';
import { Dot } from './Dot.tsx';
import { PALETTE, type ToneStyle } from './palette.ts';
import { Pips } from './Pips.tsx';
import { Rings } from './Rings.tsx';
import type { Sample, Tone } from './samples.ts';
import type { Variant } from './variant.ts';

/**
 * The Record over Tone makes a new tone a type error until it has an icon.
 */
const ICONS: Readonly<Record<Tone, LucideIcon>> = {
  safe: CircleCheck,
  warn: TriangleAlert,
  danger: OctagonX,
  none: CircleMinus,
};

/**
 * Has the signature of `draw`, so it serves as a design by itself and as the sign in
 * 'icon-remaining'.
 */
const icon = ({ state }: Sample, { text }: ToneStyle) => {
  // JSX takes a lowercase tag for an HTML element, hence the capital.
  const Icon = ICONS[state];
  return <Icon className={`tlm-i flex-none ${text}`} />;
};
/**
 * At zero the tone's label stands in for the number, so an unused sample of tone 'none' shows a
 * dash and not 0%.
 */
const pillText = ({ percent }: Sample, { label }: ToneStyle) => (percent === 0 ? label : `${percent}%`);
/**
 * Takes any node as the sign; a missing `remaining` becomes a dash, so the sign never stands
 * alone.
 */
const besideRemaining = (sign: ReactNode, { remaining }: Sample) => (
  <span className="flex items-center gap-1.5">
    {sign} {remaining ?? '—'}
  </span>
);
/**
 * Caps at a full bar or ring: 130 percent looks the same as 100 here, apart from the tone's
 * colour.
 */
const toLimit = ({ percent }: Sample) => Math.min(percent, 100);

/** How things stand now, against the limit. */
export const statusDesigns: readonly Variant[] = [
  { key: 'icon', name: 'Icon only (✓ ⚠ ⛔)', draw: icon },
  {
    key: 'pill-solid',
    name: 'Pill (solid, %)',
    // The text colour is worked out from the ground. The fills of the four tones are hex values,
    // not the theme variables that PALETTE also holds, so getTextColor receives an actual colour.
    draw: (sample, s) => (
      <span className="tlm-badge" style={{ backgroundColor: PALETTE[s.fill], color: getTextColor(PALETTE[s.fill]) }}>
        {pillText(sample, s)}
      </span>
    ),
  },
  {
    key: 'pill-soft',
    name: 'Pill (soft, %)',
    // Ground and text are both theme classes here, so no contrast has to be computed.
    draw: (sample, s) => <span className={`tlm-badge ${s.soft} ${s.text}`}>{pillText(sample, s)}</span>,
  },
  {
    key: 'text-label',
    name: 'Text label (On track / Over)',
    draw: (_, s) => <span className={s.text}>{s.label}</span>,
  },
  {
    key: 'number-colored',
    name: 'Colored %',
    // Tests the percent and not the tone, so zero gives a dash under every tone.
    draw: ({ percent }, s) => <span className={s.text}>{percent === 0 ? '—' : `${percent}%`}</span>,
  },
  {
    key: 'large-count',
    name: 'Bold % count',
    // Unlike the pills, this one prints zero as a number: "0 %".
    draw: ({ percent }, s) => (
      <span className={s.text}>
        <b className="text-20 font-semibold">{percent}</b> <small>%</small>
      </span>
    ),
  },
  {
    key: 'thin-bar',
    name: 'Thin progress bar (existing)',
    draw: (sample, { fill }) => <Bar height={4} parts={[{ to: toLimit(sample), fill }]} />,
  },
  {
    key: 'thick-bar',
    name: 'Thick progress bar',
    draw: (sample, { fill }) => <Bar parts={[{ to: toLimit(sample), fill }]} />,
  },
  {
    key: 'segmented',
    name: 'Segmented 10-pip',
    // Rounds to the nearest pip: 94 percent lights 9, and 45 lights 5 because 4.5 rounds up.
    draw: ({ percent }, { fill }) => <Pips count={10} lit={Math.round(percent / 10)} fill={fill} />,
  },
  {
    key: 'donut',
    name: 'Mini donut',
    draw: (sample, { fill }) => <Rings rings={[{ radius: 7, percent: toLimit(sample), fill }]} />,
  },
  {
    key: 'dot-remaining',
    name: "Dot + 'hrs left'",
    draw: (sample, { fill }) => besideRemaining(<Dot fill={fill} />, sample),
  },
  { key: 'icon-remaining', name: "Icon + 'hrs left'", draw: (sample, s) => besideRemaining(icon(sample, s), sample) },
  {
    key: 'number-remaining',
    name: "Colored 'hrs left'",
    // The dash keeps the colour of the tone.
    draw: ({ remaining }, s) => <span className={s.text}>{remaining ?? '—'}</span>,
  },
];
