import { isSameDescription } from '#core/lib/sameDescription.ts';
import type { Task } from '#core/records/task.ts';
import { hasFailedUpload } from '../../files/upload/useUploads.ts';
import { findAmountErrors } from './amountErrors.ts';
import { ownFiles } from './ownFiles.ts';
import { isInConflict } from './sendUnlessOverrun.ts';
import { hasFailed, isSaving, type Part } from './taskSaves.ts';
import { type TextField, typedIn } from './typedTexts.ts';

/**
 * What of a task is not saved without a word of the person: an edited description, what a colleague has changed, too, and
 * what could not be saved, as all of a deleted task. Nothing while a save runs: what was typed since goes with the next one.
 */
export function findUndecided(taskId: Task['id'], saved: Task | undefined): readonly Part[] {
  if (!saved || isSaving(taskId)) return [];
  const typed = typedIn(taskId);
  const texts = (Object.keys(typed) as TextField[]).filter((field) => {
    if (field === 'detail') return !isSameDescription(typed.detail, saved.detail);
    if (isInConflict(saved, field) || saved.deleted_at) return true;
    return hasFailed(taskId, field, typed[field]) || findAmountErrors({ [field]: typed[field] }) !== undefined;
  });
  const own = ownFiles.of(taskId);
  const isFileLeft = own.added.some((file) => saved.deleted_at || hasFailedUpload(file));
  return isFileLeft || hasFailed(taskId, 'files', own) ? [...texts, 'files'] : texts;
}
