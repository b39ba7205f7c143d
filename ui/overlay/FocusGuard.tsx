/** Stands at either end of a layer, where Tab would leave it, and sends the focus elsewhere. */
export function FocusGuard({ onFocus }: { readonly onFocus: () => void }) {
  // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- never keeps the focus
  return <span className="tlm-sr" tabIndex={0} onFocus={onFocus} />;
}
