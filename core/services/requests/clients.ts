import * as clients from '../clients.ts';
import { sends } from './sends.ts';

export const requests = sends(clients, {
  loadClients: [[[{ force: true }], 'GET load-clients']],
});
