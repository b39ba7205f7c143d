import type { FunctionComponent } from 'react';
import type { Review } from '#components/imports/review/reviewRows.ts';
import type { Project } from '#core/records/project.ts';
import type { ImportRow, TaskChoices } from './importRow.ts';

interface TimerImportReviewProps {
  readonly review: Review<ImportRow>;
  readonly onChange: (change: (now: Review<ImportRow>) => Review<ImportRow>) => void;
  readonly projectTasks: TaskChoices;
  readonly onFetchTasks: (project: Project['id']) => void;
}

/** The rows as they will be imported, to be corrected. */
export const TimerImportReview: FunctionComponent<TimerImportReviewProps> = () => null;
