/** The host that an address names: "maps.example". None for a text that is no whole address. */
export function hostOf(address: string | null | undefined): string | null {
  return address && URL.canParse(address) ? new URL(address).hostname : null;
}
