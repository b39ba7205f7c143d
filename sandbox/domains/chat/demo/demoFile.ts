import type { MessageRow } from '../chatRecords.ts';

/** What makes a message a file of the demo; its pictures are small already. */
export function demoFile(name: string, file_type: string): Partial<MessageRow> {
  const file_path = `demo/${name}`;
  return { file_path, file_name: name, file_type, thumbnail: file_type.startsWith('image/') ? file_path : null };
}
