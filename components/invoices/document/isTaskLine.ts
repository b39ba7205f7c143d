import type { InvoiceLine } from '#core/records/invoice.ts';

/** Whether a line of an invoice stands for all time of a task. */
export const isTaskLine = ({ task_invoice }: Pick<InvoiceLine, 'task_invoice'>) => typeof task_invoice === 'number';
