import * as recurringItems from '../recurringItems.ts';
import { form, sends } from './sends.ts';

export const requests = sends(recurringItems, {
  getRecurringItems: [[[], 'GET recurring_items']],
  storeRecurringItems: [
    [
      [
        {
          project_id: 'project-1',
          cost: 19.99,
          description: 'Bolts & nuts',
          amortizes_expense_id: 3,
          linked_expense_id: '',
        },
      ],
      'POST store_recurring_items',
      form({
        project_id: 'project-1',
        cost: '19.99',
        description: 'Bolts & nuts',
        amortizes_expense_id: '3',
        linked_expense_id: '',
        is_active: '1',
      }),
    ],
  ],
  updateRecurringItem: [
    [
      [{ id: 5, project_id: 'project-1', cost: 0, description: 'Bolts & nuts' }],
      'PUT update_recurring_items/5',
      form({ id: '5', project_id: 'project-1', cost: '0', description: 'Bolts & nuts' }),
    ],
  ],
  deleteRecurringItem: [[[5], 'PUT delete_recurring_items/5']],
  addRecurringItemTimers: [
    [[{ recurring_item_ids: [5, 6] }], 'POST recurring_items/add_timers', form({ 'recurring_item_ids[]': ['5', '6'] })],
  ],
});
