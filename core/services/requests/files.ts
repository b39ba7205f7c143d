import * as files from '../files.ts';
import { json, multipart, sends } from './sends.ts';
import { file } from './specimens.ts';

export const requests = sends(files, {
  uploadFiles: [
    [
      [[file('a b.png'), file('plan.pdf')]],
      'POST /tallowmere-api-socket-server/upload',
      multipart({ files: ['a b.png', 'plan.pdf'] }),
    ],
  ],
  uploadInvoiceFiles: [
    [
      [[file('invoice.pdf')]],
      'POST /tallowmere-api-socket-server/invoice-upload',
      multipart({ files: ['invoice.pdf'] }),
    ],
  ],
  getLinkPreview: [
    [
      ['https://demo.test/?a=1&b=2'],
      'POST /tallowmere-api-socket-server/meta-scrape',
      json({ url: 'https://demo.test/?a=1&b=2' }),
    ],
  ],
  getFileMarkdown: [[[6], 'GET file/6/markdown']],
  saveFileMarkdown: [[[6, '# Plan & build'], 'POST file/6/markdown', json({ content: '# Plan & build' })]],
});
