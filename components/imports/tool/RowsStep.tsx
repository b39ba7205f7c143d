/*
 * Shows the projects for a last look, with what the server said about the file above them and a
 * link to the rows whose rates are wrong. The same check marks the cells and feeds
 * findWrongProjects, so the count and the marks follow one rule. The review itself belongs to the
 * caller: edits and removals go up as functions of its newest state.
 */
import { FileX2, Info } from 'lucide-react';
import { useRef } from 'react';
import type { ParsedRow } from '#core/records/import.ts';
import { rateError } from '../review/rateError.ts';
import { changeRow, removeRow, type Review } from '../review/reviewRows.ts';
import { ReviewTable, type ReviewTableHandle } from '../review/ReviewTable.tsx';
import { type WrongRows, wrongRowsFinder } from '../review/wrongRows.ts';
import { WrongRowsLink } from '../review/WrongRowsLink.tsx';
import { REVIEW_COLUMNS } from './importFields.ts';

interface RowsStepProps {
  readonly review: Review<ParsedRow>;
  readonly wrong: WrongRows;
  /** What the server has to say about the file. */
  readonly diagnostics: readonly string[];
  /**
   * Takes a function instead of a finished review, so that two edits made before the next drawing
   * build on one another. There has to be a review by then, since the edits below count on it.
   */
  readonly onChange: (change: (now: Review<ParsedRow> | undefined) => Review<ParsedRow>) => void;
}

/** A file may write "$80" where the server wants a number. */
const checkProject = ({ client_rate, project_rate }: ParsedRow) => ({
  client_rate: rateError(client_rate),
  project_rate: rateError(project_rate),
});

/**
 * Made once for the module because the finder remembers its verdicts by data object; made anew
 * while drawing, it would check all rows again.
 */
export const findWrongProjects = wrongRowsFinder(checkProject);

/** The projects as they will be imported. */
export function RowsStep({ review, wrong, diagnostics, onChange }: RowsStepProps) {
  // Shared by the table and the link, which stands outside of the table but has to reach into it.
  const table = useRef<ReviewTableHandle>(null);
  // With rows, the diagnostics are a quiet note; without, they become a warning, and the empty
  // state points to it.
  const hasRows = review.rows.length > 0;
  return (
    <>
      {diagnostics.length > 0 && (
        <div className={hasRows ? 'rounded-control bg-canvas px-4 py-2.5 text-12 text-ink-2' : 'tlm-notice is-warning'}>
          {!hasRows && <Info className="tlm-i" />}
          <ul className="grid min-w-0 gap-1 wrap-anywhere">
            {diagnostics.map((text, at) => (
              <li key={at}>{text}</li>
            ))}
          </ul>
        </div>
      )}
      {wrong.count > 0 && (
        <p>
          <WrongRowsLink wrong={wrong} table={table} />
        </p>
      )}
      {hasRows ? (
        <ReviewTable
          handle={table}
          label="Projects to import"
          columns={REVIEW_COLUMNS}
          rows={review.rows}
          check={checkProject}
          onChange={(id, field, text) => onChange((now) => changeRow(now!, id, { [field]: text }))}
          onRemove={(id) => onChange((now) => removeRow(now!, id))}
        />
      ) : (
        <div className="tlm-empty">
          <FileX2 />
          {diagnostics.length > 0
            ? 'See the note above. Adjust the file and re-upload when ready.'
            : 'Nothing to import. Try a different file.'}
        </div>
      )}
    </>
  );
}
