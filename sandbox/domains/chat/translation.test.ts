import { expect, it } from 'vitest';
import { signIn } from '../../signIn.ts';
import { startSandbox } from '../../startSandbox.ts';

it('translates what it knows, and refuses all else', async () => {
  const server = await startSandbox();
  const mara = await signIn(server, 1);
  const translate = (text: string, target_lang = 'English') => mara('POST translate', { text, target_lang });
  expect(await translate('Bonjour ! Est-ce que les deux îles peuvent garder leur couleur ?')).toMatchObject({
    translated: 'Good morning! Can the two islands keep their colour?',
    source_lang: 'French',
    source_lang_code: 'fr',
  });
  expect(await translate('Thank you very much', 'German')).toMatchObject({ translated: 'Vielen Dank!' });
  expect(await translate('Bonjour ! Il pleut.')).toMatchObject({ http: 422, success: false });
  expect(await translate('Bonjour !', 'Greek')).toMatchObject({ http: 422 });
  expect(await mara('GET user/language-settings')).toMatchObject({
    preferred_language: null,
    company_base_language: 'en',
  });
  await server.close();
});
