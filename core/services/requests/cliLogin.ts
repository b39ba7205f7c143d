import * as cliLogin from '../cliLogin.ts';
import { json, sends } from './sends.ts';

export const requests = sends(cliLogin, {
  getCliLogin: [[['a/b?c'], 'GET cli-login/details/a%2Fb%3Fc']],
  authorizeCliLogin: [[['a/b?c'], 'POST cli-login/authorize/a%2Fb%3Fc', json({})]],
});
