/** Where the last visit to an area is remembered, by the path of its list. */
const REMEMBERED_AS: Readonly<Record<string, string>> = {
  '/projects': 'lastProjectURL',
  '/invoices': 'lastInvoiceURL',
};

/** Where an entry of the navigation leads: to the place last seen in its area, and from that place to the plain list. */
export function lastPlaceIn(link: string, here: string): string {
  const place = read(REMEMBERED_AS[link])?.replace(/\?$/, '');
  return place?.startsWith(link) && place !== here ? place : link;
}

function read(key: string | undefined): string | null {
  try {
    return key ? localStorage.getItem(key) : null;
  } catch {
    return null;
  }
}
