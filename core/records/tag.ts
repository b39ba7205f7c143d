import { maybe, neededNumber, record } from './record.ts';

/** A label for the tasks of one project. */
export interface Tag {
  readonly id: number;
  readonly title: string;
  readonly project_id: string;
  readonly order?: number;
}

export const tag = record<Tag>({ id: neededNumber, title: '', project_id: '', order: maybe(neededNumber) });
