/** Takes the place of rows that are out of view. */
export function RowGap({ height }: { readonly height: number }) {
  return height > 0 && <tr aria-hidden style={{ height }} />;
}
