interface SpinnerProps {
  /** 8, 16, 32 or 48 pixels. */
  readonly size?: 'sm' | 'md' | 'lg' | 'xl';
  readonly color?: 'primary' | 'danger';
}

/** Says nothing to screen readers: what is busy says so itself, with `aria-busy` or a text. */
export function Spinner({ size = 'md', color = 'primary' }: SpinnerProps) {
  return <span aria-hidden="true" className={`tlm-spinner spinner-${size} spinner-${color}`} />;
}
