import { Link } from 'react-router';

/** Leads to where calendars are connected and removed. */
export const CalendarLink = ({ children }: { readonly children: string }) => (
  <Link to="/settings?tab=connections" className="font-medium text-primary-ink">
    {children}
  </Link>
);
