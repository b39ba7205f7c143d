import * as offerings from '../offerings.ts';
import { json, query, sends } from './sends.ts';

export const requests = sends(offerings, {
  listOfferings: [
    [[], 'GET offerings'],
    [[{ includeArchived: true }], 'GET offerings', query({ include_archived: '1' })],
  ],
  createOffering: [
    [[{ name: 'Care', type: 'hourly', rate: 95 }], 'POST offerings', json({ name: 'Care', type: 'hourly', rate: 95 })],
  ],
  updateOffering: [[[3, { status: 'archived' }], 'PUT offerings/3', json({ status: 'archived' })]],
  deleteOffering: [[[3], 'DELETE offerings/3']],
});
