import * as presence from '../presence.ts';
import { sends } from './sends.ts';

export const requests = sends(presence, {
  sendHeartbeat: [[[], 'POST activity/heartbeat']],
});
