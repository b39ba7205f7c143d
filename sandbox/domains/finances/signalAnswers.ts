/*
 * Maps eight GET routes to the functions that work out their answers, each of them for owners.
 * Seven of those functions return a bare list, which is wrapped here together with its length; the
 * pipeline gives its whole answer itself.
 */
import type { Routes } from '../../call.ts';
import { clientHealth } from './clientHealth.ts';
import { contractsAtRisk } from './contractsAtRisk.ts';
import { debtors } from './debtors.ts';
import { pipeline } from './pipeline.ts';
import { slippingClients } from './revenueTrend.ts';
import { unansweredMessages } from './unansweredMessages.ts';
import { unbilledProjects } from './unbilledProjects.ts';
import { waitingOnClient } from './waitingOnClient.ts';

/** What an owner should look at: clients, contracts, projects and messages. */
export const signalAnswers: Routes = {
  'GET finances/at-risk': { for: 'owners', answer: (call) => counted(contractsAtRisk(call)) },
  'GET finances/client-health': { for: 'owners', answer: (call) => counted(clientHealth(call)) },
  'GET finances/clients-slipping': { for: 'owners', answer: (call) => counted(slippingClients(call)) },
  'GET finances/working-for-free': { for: 'owners', answer: (call) => counted(unbilledProjects(call)) },
  'GET finances/waiting-on-client': { for: 'owners', answer: (call) => counted(waitingOnClient(call)) },
  'GET finances/client-messages-need-action': { for: 'owners', answer: (call) => counted(unansweredMessages(call)) },
  'GET finances/past-due': { for: 'owners', answer: (call) => counted(debtors(call)) },
  'GET finances/pipeline': { for: 'owners', answer: pipeline },
};

/**
 * Declared below the table that uses it, which works because the arrow functions above call it
 * only when they answer a request, after the module has been loaded. Three rows give a count of 3,
 * an empty list gives 0.
 */
const counted = (rows: readonly object[]) => ({ count: rows.length, rows });
