/*
 * Lays out static badges and counters built from plain spans and style classes, with two icons for
 * dates and branches. There is no state and no input, so what appears depends on the style sheet
 * alone.
 */
import { CalendarDays, GitBranch } from 'lucide-react';
import { Specimen } from './Specimen.tsx';

export default function Badges() {
  // Tags take their tone from a badge-* class, while the plain badges keep badge-plain and add
  // is-warning or is-danger. Counters follow a third pattern, tlm-count with is-quiet or
  // is-neutral.
  return (
    <>
      <Specimen label="States and tags">
        <span className="tlm-badge">Draft</span>
        <span className="tlm-badge badge-primary">Frontend</span>
        <span className="tlm-badge badge-success">Paid</span>
        <span className="tlm-badge badge-warning">Sent</span>
        <span className="tlm-badge badge-danger">Open</span>
        <span className="tlm-badge badge-info">3 unread</span>
      </Specimen>
      <Specimen label="Dates and branches" className="flex flex-wrap items-center gap-3">
        <span className="tlm-badge badge-plain">
          <CalendarDays className="tlm-i tlm-i-12" />
          Due in 5 days
        </span>
        <span className="tlm-badge badge-plain is-warning">
          <CalendarDays className="tlm-i tlm-i-12" />
          Due today
        </span>
        <span className="tlm-badge badge-plain is-danger">
          <CalendarDays className="tlm-i tlm-i-12" />2 days past due
        </span>
        <span className="tlm-badge badge-plain">
          <GitBranch className="tlm-i tlm-i-12" />
          task-8f21-trail-finder
        </span>
      </Specimen>
      <Specimen label="Counts: what waits for you, what waits quietly, plain totals">
        <span className="tlm-count">7</span>
        <span className="tlm-count is-quiet">12</span>
        <span className="tlm-count is-neutral">4</span>
      </Specimen>
    </>
  );
}
