import type { ReactNode } from 'react';
import { useFieldError } from '#ui/forms/fieldErrors.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ColumnMapper, type ColumnMapperProps } from './ColumnMapper.tsx';
import { findDuplicateTargets } from './columnMapping.ts';

interface GuessedMappingProps extends Omit<ColumnMapperProps, 'duplicateTargets'> {
  /** What is to be done. */
  readonly task: string;
  /** Which fields are needed. */
  readonly needs: ReactNode;
  /** What else is to be said of the file. */
  readonly children?: ReactNode;
}

/** The step of an import that pairs columns with fields. What is wrong with it stands below, as the form's error "mapping". */
export function GuessedMapping({ task, needs, children, ...mapper }: GuessedMappingProps) {
  const error = useFieldError('mapping', mapper.mapping);
  return (
    <>
      <p className="text-ink-2 max-md:text-12">
        {task} We've guessed the obvious ones (<span className="font-medium text-success-ink">auto</span>) — adjust
        anything that's off, and set columns you don't need to “don't import.” {needs}
      </p>
      {children}
      <ColumnMapper {...mapper} duplicateTargets={findDuplicateTargets(mapper.mapping)} />
      <div data-field="mapping" className="contents">
        {error && <FailureNotice className="flex-none">{error}</FailureNotice>}
      </div>
    </>
  );
}
