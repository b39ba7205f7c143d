import * as signIn from '../signIn.ts';
import { form, sends } from './sends.ts';

export const requests = sends(signIn, {
  loginUser: [[['ann@demo.test', 'Pass 1&'], 'POST login', form({ email: 'ann@demo.test', password: 'Pass 1&' })]],
});
