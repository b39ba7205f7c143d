/*
 * Builds the planning records that the demo starts with: day plans, time blocks, commitments and a
 * note. Dates are reckoned from the given days, so they stay in the same relation to today
 * whenever the demo starts. Entries of a plan refer to other records by id alone, so the ids used
 * here have to agree with each other.
 */
import type { Days } from '../../daysFrom.ts';
import { clientId, projectId, taskId, who } from '../../demoIds.ts';
import type { CommitmentRow, PlanningRecords } from './planningRecords.ts';

export function demoPlanning(days: Days): PlanningRecords {
  const today = days.day(0);
  const tomorrow = days.day(1);
  // A plan holds its entries in order. A task stands there by its bare id, while a commitment has
  // a prefix: "commitment_2" is the one with id 2 below.
  const entries = (...ids: string[]) => ids.map((id) => ({ id }));

  // Fills in an open promise by Mara, to nobody and without a day. The given fields come last, so
  // each example names only what differs.
  const commitment = (id: number, description: string, fields: Partial<CommitmentRow>): CommitmentRow => ({
    id,
    description,
    status: 'open',
    due_date: null,
    made_by_company_user_id: who.mara,
    made_to_company_user_id: null,
    project_id: null,
    client_id: null,
    task_id: null,
    source_message_id: null,
    updated_at: days.at(-3, '10:00'),
    ...fields,
  });

  // The commitments cover every status. For Mara, numbers 1 to 5 count: one done, one missed and
  // three open, of which 2 and 3 are due by today. Number 6 waits for her answer and stays out of
  // those figures. Descriptions repeat ids inside their mentions, so a changed id has to be
  // changed in the text and in the field. The blocks count minutes from midnight: 9 * 60 + 30 is
  // 9:30, and lunch from 750 to 810 is 12:30 to 13:30.
  return {
    dayPlans: [
      {
        company_user_id: who.mara,
        plan: {
          [days.day(-1)]: entries(taskId(25)),
          // A lead whose first call is due stands between a task and a promise.
          [today]: entries(taskId(2), 'lead_2', 'commitment_2'),
          [tomorrow]: entries(taskId(3)),
        },
      },
      { company_user_id: who.priya, plan: { [tomorrow]: entries(taskId(48)) } },
      // The same task as on Mara's day.
      { company_user_id: who.theo, plan: { [today]: entries(taskId(2), taskId(7)) } },
    ],
    planBlocks: [
      { company_user_id: who.mara, date: today, taskId: taskId(2), startMin: 9 * 60 + 30, endMin: 11 * 60 },
      { company_user_id: who.mara, date: today, taskId: null, label: 'Lunch with Priya', startMin: 750, endMin: 810 },
    ],
    commitments: [
      commitment(1, `Show @[Priya Nair](${who.priya}) the first draft of :[KES-Trail finder](${projectId(1)})`, {
        made_to_company_user_id: who.priya,
        project_id: projectId(1),
      }),
      commitment(2, `Send ;[Birch & Co](${clientId(2)}) the plan for the spring catalogue`, {
        client_id: clientId(2),
        due_date: today,
      }),
      commitment(3, `Tell @[Theo Okafor](${who.theo}) which trails come first`, {
        made_to_company_user_id: who.theo,
        due_date: days.day(-2),
      }),
      commitment(4, `Finish #[Draw the twelve trail icons](${taskId(22)}) with Tomas`, {
        status: 'done',
        task_id: taskId(22),
        due_date: days.day(-4),
        updated_at: days.at(-4, '16:20'),
      }),
      commitment(5, 'Write to the award jury before the weekend', {
        status: 'missed',
        due_date: days.day(-8),
        updated_at: days.at(-7, '09:00'),
      }),
      // Priya wrote down what Mara said; Mara has yet to agree.
      commitment(6, 'Choose the harbour picture for the homepage', {
        status: 'proposed',
        made_to_company_user_id: who.priya,
        source_message_id: '103',
        due_date: `${days.day(2)} 17:00:00`,
        updated_at: days.ago(40 * 60),
      }),
      // Captured in the group about the map: Theo agreed, Priya did not mean it so.
      commitment(7, 'The numbers above 99 follow by then', {
        status: 'done',
        made_by_company_user_id: who.theo,
        made_to_company_user_id: who.priya,
        source_message_id: '204',
        due_date: `${days.day(-3)} 10:00:00`,
        updated_at: days.at(-3, '09:40'),
      }),
      commitment(8, 'Print the map once, to see it on paper', {
        status: 'declined',
        made_by_company_user_id: who.priya,
        made_to_company_user_id: who.theo,
        source_message_id: '206',
        updated_at: days.at(-4, '13:55'),
      }),
    ],
    todayNotes: [
      {
        company_user_id: who.mara,
        notes: '<p>Call the printer about the trail cards.</p><p>Ask Sam: is the ferry running in winter?</p>',
      },
    ],
  };
}
