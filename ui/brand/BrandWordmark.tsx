import type { CSSProperties } from 'react';

/** The product's name in its own script. */
export function BrandWordmark({ style }: { readonly style?: CSSProperties }) {
  return (
    <p className="tlm-wordmark text-center leading-normal" style={{ fontSize: 36, ...style }}>
      Tallowmere
    </p>
  );
}
