import * as callAid from '../callAid.ts';
import { json, query, sends } from './sends.ts';

const aid = {
  script: 'Hello',
  categories: [{ name: 'Money', script: '', items: [{ title: 'Too much', blocks: [] }] }],
};

export const requests = sends(callAid, {
  getCallAid: [
    [[], 'GET crm/call-aid'],
    [[7], 'GET crm/call-aid', query({ lead_id: '7' })],
  ],
  saveCallAid: [
    [[aid], 'PUT crm/call-aid', json({ aid })],
    [['{"script":"Hello"}'], 'PUT crm/call-aid', json({ aid: '{"script":"Hello"}' })],
  ],
  markCallAidEntry: [[[7, 2, 'up'], 'POST crm/call-aid/marks', json({ lead_id: 7, entry_id: 2, mark: 'up' })]],
});
