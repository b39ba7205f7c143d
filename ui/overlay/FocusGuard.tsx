/** Stands at either end of a layer, where Tab would leave it, and sends the focus elsewhere. It takes no room there. */
export function FocusGuard({ onFocus }: { readonly onFocus: () => void }) {
  // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- never keeps the focus
  return <span className="tlm-sr fixed" tabIndex={0} onFocus={onFocus} />;
}
