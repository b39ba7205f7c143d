import type { Tone } from './samples.ts';

/** The board's own colours. They are compared by eye, so they are the same in both themes. */
export const PALETTE = {
  green: '#22c55e',
  yellow: '#eab308',
  amber: '#f59e0b',
  red: '#ef4444',
  darkRed: '#dc2626',
  blue: '#3b82f6',
  sky: '#38bdf8',
  grey: '#9ca3af',
  paleGrey: '#d1d5db',
  charcoal: '#4b5563',
  // Grounds, which follow the theme.
  paleBlue: 'var(--tlm-primary-tint)',
  paleGreen: 'var(--tlm-success-tint)',
  paleRed: 'var(--tlm-danger-tint)',
} as const;

export type Fill = keyof typeof PALETTE;

/** The colour of words beside it, which have to be read on the card. */
export const INK = {
  green: 'text-success-ink',
  yellow: 'text-warning-ink',
  red: 'text-danger-ink',
  blue: 'text-primary-ink',
  grey: 'text-ink-3',
} as const;

export interface ToneStyle {
  readonly fill: Fill;
  readonly text: string;
  readonly soft: string;
  readonly label: string;
}

export const TONE_STYLES: Readonly<Record<Tone, ToneStyle>> = {
  safe: { fill: 'green', text: INK.green, soft: 'bg-success-tint', label: 'On track' },
  warn: { fill: 'yellow', text: INK.yellow, soft: 'bg-warning-tint', label: 'Heads up' },
  danger: { fill: 'red', text: INK.red, soft: 'bg-danger-tint', label: 'Over' },
  none: { fill: 'paleGrey', text: INK.grey, soft: 'bg-fill', label: '—' },
};
