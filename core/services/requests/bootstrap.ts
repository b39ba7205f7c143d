import * as bootstrap from '../bootstrap.ts';
import { sends } from './sends.ts';

export const requests = sends(bootstrap, {
  getBootstrap: [[[], 'GET bootstrap']],
});
