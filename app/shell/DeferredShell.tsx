import { useEffect } from 'react';
import { useUnansweredMessages } from '#components/chat/conversation/useUnansweredMessages.ts';
import { useLeftParts } from '#components/invoices/parts/useLeftParts.ts';
import { useUnsavedInvoices } from '#components/invoices/useUnsavedInvoices.ts';
import { useUnsavedNote } from '#components/planning/today/useUnsavedNote.ts';
import { useUnsavedProjects } from '#components/projectEditor/useUnsavedProjects.ts';
import { useUnsavedTasks } from '#components/tasks/open/useUnsavedTasks.ts';
import { useUnsavedNotes } from '#components/timers/notes/useUnsavedNotes.ts';
import { usePendingStops } from '#components/timers/stop/usePendingStops.ts';
import { useTimerReminder } from '#components/timers/stop/useTimerReminder.ts';
import { loadForgotten } from '#components/timers/useTimerActions.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { ToastArea } from '#ui/toasts/ToastArea.tsx';
import { loadToasts } from '#ui/toasts/toasts.ts';
import { SupportAssistant } from './assistant/SupportAssistant.tsx';
import { UpdateNotice } from './desktop/UpdateNotice.tsx';
import { useAgentCommits } from './desktop/useAgentCommits.ts';
import { useDesktopBridge } from './desktop/useDesktopBridge.ts';
import { useDueCommitments } from './drawers/useDueCommitments.ts';
import { FaviconBadge } from './FaviconBadge.tsx';
import { ForMembers } from './ForMembers.tsx';
import { OutdatedTabDialog } from './header/OutdatedTabDialog.tsx';
import { useCompanies } from './header/useCompanies.ts';
import { NewProjectDialog } from './NewProjectDialog.tsx';
import { NextWorkDayDialog } from './NextWorkDayDialog.tsx';
import { Onboarding } from './Onboarding.tsx';
import { OpenView } from './OpenView.tsx';
import { TaskProjectDialog } from './TaskProjectDialog.tsx';
import { useUnsavedExpenses } from './useUnsavedExpenses.ts';
import { useUnsavedLeads } from './useUnsavedLeads.ts';

/** Also whoever signs in again on the same page gets saved what their ended session has left. */
function LeftWork() {
  useUnsavedTasks();
  useUnsavedProjects();
  useUnsavedInvoices();
  useLeftParts();
  useUnsavedExpenses();
  useUnsavedLeads();
  useUnsavedNote();
  useUnansweredMessages();
  useAgentCommits();
  return null;
}

/** Also a window without the header says where else something may be, and which company it shows. */
function Companies() {
  useCompanies();
  return null;
}

function DueCommitments() {
  useDueCommitments();
  return null;
}

/** The parts of the frame that show nothing at first. They load after the page, which is there sooner without them. */
export default function DeferredShell() {
  useDesktopBridge();
  useUnsavedNotes();
  usePendingStops();
  useTimerReminder();
  // The first toast may say that the connection is lost, and a window that is open overnight outlives the server's files.
  useEffect(() => void Promise.allSettled([loadToasts(), loadForgotten()]), []);
  return (
    <>
      <FaviconBadge />
      <ForMembers>
        <DueCommitments />
        <NextWorkDayDialog />
        <Onboarding />
        <ErrorBoundary label="support-widget">
          <SupportAssistant />
        </ErrorBoundary>
      </ForMembers>
      <ForMembers inWindows>
        <LeftWork />
        <TaskProjectDialog />
        <NewProjectDialog />
        <OpenView position="standalone" />
        <Companies />
        <OutdatedTabDialog />
      </ForMembers>
      <UpdateNotice />
      <ToastArea />
    </>
  );
}
