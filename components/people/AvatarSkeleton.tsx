interface AvatarSkeletonProps {
  /** Pixels, or a length of CSS. */
  readonly width: number | string;
  readonly height: number | string;
}

/** Holds the place of what is loading. */
export function AvatarSkeleton({ width, height }: AvatarSkeletonProps) {
  return <div className="tlm-skeleton" style={{ width, height }} />;
}
