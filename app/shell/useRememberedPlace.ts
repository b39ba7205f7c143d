import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';

/** Remembers the address for the person's next sign-in and for the header's links, while it shows a page of theirs. */
export function useRememberedPlace(isTheirs: boolean): void {
  const { pathname, search } = useLocation();
  useEffect(() => {
    if (isTheirs && pathname !== '/403') remember(pathname, search);
  }, [isTheirs, pathname, search]);
}

function remember(path: string, search: string): void {
  const place = `${path}?${search.slice(1)}`;
  const page = `${path}?${splitQuery(search).own}`; // the header's links open no task that was closed since
  const id = new URLSearchParams(search).get('id');
  try {
    localStorage.setItem('lastURL', place);
    if (path === '/projects') localStorage.setItem('lastProjectURL', page);
    if (path === '/projects' && id) localStorage.setItem('lastProjectID', id);
    if (path === '/invoices') localStorage.setItem('lastInvoiceURL', page);
  } catch {
    // Storage is full or refused: the next visit begins at the start.
  }
}
