import { type Fill, PALETTE } from './palette.ts';

interface DotProps {
  readonly fill: Fill;
  readonly isPulsing?: boolean;
}

export function Dot({ fill, isPulsing = false }: DotProps) {
  return (
    <span
      className={`inline-block size-2 flex-none rounded-full ${isPulsing ? 'animate-pulse' : ''}`}
      style={{ backgroundColor: PALETTE[fill] }}
    />
  );
}
