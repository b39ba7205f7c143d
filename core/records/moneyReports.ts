/*
 * Shapes and readers for reports on profit and on workers' pay. Project rows extend the plain
 * profit figures, and a worker's payout holds its list of paid tasks. Nothing is calculated here:
 * profit, margin and totals are read as values of their own, so code that changes one must not
 * expect the others to follow.
 */
import type { CompanyUser } from './person.ts';
import type { Project } from './project.ts';
import { amount, instant, list, needed, neededNumber, record } from './record.ts';
import type { Task } from './task.ts';

/** Dollars that came in and went out, and the owners' own hours. */
export interface Profit {
  readonly invoiced_revenue: number | null;
  readonly labor_cost: number | null;
  readonly expense_cost: number | null;
  readonly profit: number | null;
  readonly owner_hours: number | null;
  /** None without owner hours. */
  readonly profit_per_owner_hour: number | null;
}

export const profit = record<Profit>({
  invoiced_revenue: amount,
  labor_cost: amount,
  expense_cost: amount,
  profit: amount,
  owner_hours: amount,
  profit_per_owner_hour: amount,
});

export interface ProjectProfit extends Profit {
  /** The client's, for work that belongs to no project. */
  readonly project_id: Project['id'];
  readonly client_name: string | null;
  readonly project_name: string | null;
  readonly margin_pct: number | null;
}

/**
 * Spreads the field rules of `profit`, so an amount added there is read here too. The project's id
 * has a stricter rule than the names, which are not listed.
 */
export const projectProfit = record<ProjectProfit>({ ...profit.fields, project_id: needed, margin_pct: amount });

/** What a worker is owed for tasks with a price of their own. */
export interface WorkerPayout {
  readonly company_user_id: CompanyUser['id'];
  readonly worker_name: string | null;
  readonly task_count: number;
  /**
   * Read on its own, not added up from `tasks`.
   */
  readonly total_payout: number | null;
  readonly tasks: readonly PaidTask[];
}

export interface PaidTask {
  readonly id: Task['id'];
  readonly title: string;
  readonly project_name: string | null;
  readonly approved_at: string | null;
  readonly payout: number | null;
}

const paidTask = record<PaidTask>({ id: needed, title: '', approved_at: instant, payout: amount });

export const workerPayout = record<WorkerPayout>({
  company_user_id: neededNumber,
  task_count: 0,
  total_payout: amount,
  tasks: list(paidTask),
});

export interface PayoutTotals {
  readonly workers: number;
  readonly task_count: number;
  readonly total_payout: number | null;
}

/**
 * Has no id to require, unlike the payout of one worker; both counts have 0 as their fallback.
 */
export const payoutTotals = record<PayoutTotals>({ workers: 0, task_count: 0, total_payout: amount });
