/**
 * Finds the label and colour of a category by its exact value, case included; null, an empty text
 * or an unknown value gives the general category, so callers always get one to show.
 */
export interface TaskCategory {
  readonly label: string;
  readonly value: string;
  readonly color: string;
}

const GENERAL: TaskCategory = { label: 'General', value: 'general', color: '#94a3b8' };

/** What support tickets are about. */
const TASK_CATEGORIES: readonly TaskCategory[] = [
  GENERAL,
  { label: 'Code', value: 'code', color: '#0255D6' },
  { label: 'Bug', value: 'bug', color: '#f1416c' },
  { label: 'Meeting', value: 'meeting', color: '#7239ea' },
  { label: 'Research', value: 'research', color: '#009688' },
];

export function getTaskCategory(value: string | null | undefined): TaskCategory {
  return TASK_CATEGORIES.find((category) => category.value === value) ?? GENERAL;
}
