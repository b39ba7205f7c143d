/*
 * Shows owners a month picker above a talk about finances, and anyone else a short refusal. The
 * chosen month lives in the page and flows down into the questions, while the exchanges come from
 * useConversation. A suggested question and one typed by hand both end in the same ask call, which
 * takes a key, the question's text and a function that fetches the answer.
 */
import './finances.css';
import { useState } from 'react';
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { askAssistant } from './conversation/askAssistant.ts';
import { AskBox } from './conversation/AskBox.tsx';
import { Conversation } from './conversation/Conversation.tsx';
import { OWN_WORDS } from './conversation/exchange.ts';
import { useConversation } from './conversation/useConversation.ts';
import { FinanceMonthPicker } from './FinanceMonthPicker.tsx';
import { FINANCE_QUESTIONS, type FinanceQuestionKey } from './financeQuestions.tsx';
import { SuggestedQuestions } from './SuggestedQuestions.tsx';

/** Where owners ask how the company is doing. */
export default function FinancesPage() {
  const { userData } = useAppContext().state;
  // Kept up here because the picker in the header sets it and the questions below read it.
  const [month, setMonth] = useState('');
  // Decides both the picker and the body. Questions is not mounted for other people, so its
  // conversation hook does not run for them.
  const isAdmin = isOwner(userData);
  return (
    <main className="tlm-main @container">
      <header className="mb-4 flex flex-wrap items-start gap-2">
        <div className="flex-1 max-md:basis-full">
          <h1 className="text-20 font-semibold">Finances</h1>
          <p className="text-ink-3">Where am I at, and what can I do about it. Pick a question to get an answer.</p>
        </div>
        {isAdmin && (
          <div
            className="flex items-center gap-2 text-12 text-ink-2 max-md:w-full"
            title="Applies to period-scoped presets. Presets marked with 'as of now' show current state regardless."
          >
            <span aria-hidden>Month:</span>
            <FinanceMonthPicker label="Month" value={month} onChange={setMonth} />
          </div>
        )}
      </header>
      {isAdmin ? <Questions month={month} /> : <p className="tlm-card p-5 text-ink-3">Admin only.</p>}
    </main>
  );
}

/** `month` is what the next question asks about, "YYYY-MM"; empty for what the server takes by itself. */
function Questions({ month }: { readonly month: string }) {
  const { exchanges, ask, retry } = useConversation();
  // Serves a first click and a rerun alike, so a rerun is sent with the month chosen by then, not
  // with that of the earlier answer.
  const askSuggested = (key: FinanceQuestionKey) => {
    const { label, ask: send } = FINANCE_QUESTIONS[key];
    ask({ key, question: label, ask: () => send(month) });
  };
  // The box is told the first question in the person's own words that has no outcome yet, or
  // undefined if none is pending. A typed question takes along the exchanges as they stood at this
  // render.
  return (
    <div className="finance-frame">
      <SuggestedQuestions onAsk={askSuggested} />
      <div className="finance-talk">
        <Conversation exchanges={exchanges} onRetry={retry} onRerun={askSuggested} />
        <AskBox
          asked={exchanges.find(({ key, outcome }) => key === OWN_WORDS && !outcome)?.question}
          onAsk={(question) => ask({ key: OWN_WORDS, question, ask: () => askAssistant(question, exchanges, month) })}
        />
      </div>
    </div>
  );
}
