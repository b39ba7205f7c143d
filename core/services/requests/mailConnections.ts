import * as mailConnections from '../mailConnections.ts';
import { json, sends } from './sends.ts';

const incoming = {
  host: 'imap.demo.test',
  port: 993,
  username: 'ann@demo.test',
  label: 'Ann',
  use_ssl: true,
  smtp_host: null,
  smtp_port: null,
  smtp_encryption: null,
  from_name: '',
  signature: '',
};
const both = {
  ...incoming,
  smtp_host: 'smtp.demo.test',
  smtp_port: 587,
  smtp_encryption: 'tls',
  from_name: 'Ann Lee',
  signature: 'Ann\n',
  password: 'Pass 1&',
} as const;

export const requests = sends(mailConnections, {
  getMailConnections: [[[], 'GET mail-connections']],
  createMailConnection: [[[both], 'POST mail-connections', json(both)]],
  updateMailConnection: [[[4, incoming], 'PUT mail-connections/4', json(incoming)]],
  testMailSettings: [[[both], 'POST mail-connections/test', json(both)]],
  testMailConnection: [
    [[4, both], 'POST mail-connections/4/test', json(both)],
    [[4], 'POST mail-connections/4/test', json({})],
  ],
  deleteMailConnection: [[[4], 'DELETE mail-connections/4']],
  sendMailConnectionTest: [[[4], 'POST mail-connections/4/test-send', json({})]],
});
