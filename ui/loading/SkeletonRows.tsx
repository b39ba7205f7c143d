interface SkeletonRowsProps {
  readonly count: number;
  /** Of a row, in pixels. */
  readonly height: number;
  /** Of the list. */
  readonly className?: string;
}

/** Holds the place of a list that is loading. */
export function SkeletonRows({ count, height, className = 'gap-0.5' }: SkeletonRowsProps) {
  return (
    <div className={`grid ${className}`}>
      {Array.from({ length: count }, (_, at) => (
        <div key={at} className="tlm-skeleton" style={{ height }} />
      ))}
    </div>
  );
}
