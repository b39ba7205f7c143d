import { api } from '../api/ApiClient.ts';

/** Tells the server that the person is active now. */
export function sendHeartbeat() {
  return api.post('activity/heartbeat');
}
