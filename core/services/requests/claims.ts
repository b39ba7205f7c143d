import * as claims from '../claims.ts';
import { json, sends } from './sends.ts';

export const requests = sends(claims, {
  sendClaimInvite: [
    [['client-1', 'ann+new@demo.test'], 'POST clients/client-1/claim-invite', json({ email: 'ann+new@demo.test' })],
  ],
  getClaimInvite: [[['client-1'], 'GET clients/client-1/claim-invite']],
  cancelClaimInvite: [[['client-1'], 'DELETE clients/client-1/claim-invite']],
  getClaim: [[['a/b c'], 'GET claim/a%2Fb%20c']],
  claimWorkspace: [[['a/b c'], 'POST claim/a%2Fb%20c', json({})]],
});
