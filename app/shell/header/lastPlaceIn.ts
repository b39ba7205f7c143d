import { parsePath } from 'react-router';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';

/** Where the last visit to an area is remembered, by the path of its list. */
const REMEMBERED_AS: Readonly<Record<string, string>> = {
  '/projects': 'lastProjectURL',
  '/invoices': 'lastInvoiceURL',
};

/** Where an entry of the navigation leads: to the place last seen in its area, and from that place to the plain list. */
export function lastPlaceIn(link: string, here: string): string {
  const place = read(REMEMBERED_AS[link])?.replace(/\?$/, '');
  return place?.startsWith(link) && pageAt(place) !== pageAt(here) ? place : link;
}

/** The page of a place, without the views that are open over it, and however the address spells its query. */
function pageAt(place: string): string {
  const { pathname, search = '' } = parsePath(place);
  return `${pathname}?${splitQuery(search).own}`;
}

function read(key: string | undefined): string | null {
  try {
    return key ? localStorage.getItem(key) : null;
  } catch {
    return null;
  }
}
