import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { translateText } from '#core/services/chats.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleChat, sampleMessage } from '#testing/samples/chatPanel.ts';
import { ChatPanelContext } from '../../chatContext.ts';
import { TranslationText } from './TranslationText.tsx';
import { useTranslation } from './useTranslation.ts';

vi.mock(import('#core/services/chats.ts'), { spy: true });

type Answer = Awaited<ReturnType<typeof translateText>>;

/** The server answers when it is told to. */
function holdAnswers() {
  const answers: ((answer: Answer) => void)[] = [];
  vi.mocked(translateText)
    .mockReset()
    .mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const saying = (translated: string): Answer => ({
    success: true,
    translated,
    source_lang: 'French',
    source_lang_code: 'fr',
  });
  return {
    translate: (at: number, text: string) => act(async () => answers[at]!(saying(text))),
    refuse: (at: number, refusal: ServiceResult) => act(async () => answers[at]!(refusal as Answer)),
  };
}

function Message({ text }: { readonly text: string }) {
  const message = sampleMessage({ message: text });
  const { toggle, language } = useTranslation(message);
  return (
    <>
      <button type="button" onClick={toggle}>
        Translate to {language}
      </button>
      <TranslationText message={message} />
    </>
  );
}

function show(text: string) {
  const chat = sampleChat({ languages: { own: 'es', company: 'en' } });
  const of = (shown: string) => (
    <ChatPanelContext value={chat}>
      <Message text={shown} />
    </ChatPanelContext>
  );
  const { user, rerender } = renderInApp(of(text));
  return {
    press: () => user.click(screen.getByRole('button', { name: 'Translate to Spanish' })),
    edit: (changed: string) => rerender(of(changed)),
  };
}

test('a message is translated once; then the same press hides it and shows it again', async () => {
  const server = holdAnswers();
  const { press } = show('Bonjour à tous');
  await press();
  await press();
  expect(screen.getByText('Translating…')).toBeTruthy();
  await server.translate(0, 'Hola a todos');
  expect(screen.getByText('Hola a todos')).toBeTruthy();
  expect(screen.getByText(/translated from French/)).toBeTruthy();
  await press();
  expect(screen.queryByText('Hola a todos')).toBeNull();
  await press();
  expect(screen.getByText('Hola a todos')).toBeTruthy();
  expect(translateText).toHaveBeenCalledExactlyOnceWith({ text: 'Bonjour à tous', target_lang: 'Spanish' });
});

test('what was translated before the message changed is not shown below its new text', async () => {
  const server = holdAnswers();
  const { press, edit } = show('À lundi');
  await press();
  edit('À mardi');
  await press();
  await server.translate(1, 'Hasta el martes');
  await server.translate(0, 'Hasta el lunes');
  expect(screen.getByText('Hasta el martes')).toBeTruthy();
});

test('a refused translation says why, and can be asked for again', async () => {
  const server = holdAnswers();
  const { press } = show('Bonjour');
  await press();
  await server.refuse(0, { success: false, message: 'Too many requests' });
  expect(screen.getByText('Too many requests')).toBeTruthy();
  await press();
  await server.translate(1, 'Hola');
  expect(screen.getByText('Hola')).toBeTruthy();
});
