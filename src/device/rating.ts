/*
 * Counts the uses of the app in rating.json and, once there are enough, leads the person through
 * at most two dialogs. Each dialog answers with the index of its button, which decides the next
 * question, what is stored, and whether the store page or a mail opens.
 */
import type { Device, RatingPrompt } from './device';

/** Shows a question over the page and gives the number of the button that was pressed. */
function ask(title: string, text: string, buttons: string[]): Promise<number> {
  const dialog = document.createElement('dialog');
  dialog.className = 'device-question card stack';
  const heading = document.createElement('h2');
  heading.textContent = title;
  const row = document.createElement('div');
  row.className = 'row';
  row.append(
    ...buttons.map((name, index) => {
      const button = document.createElement('button');
      button.type = 'button';
      button.className = index === buttons.length - 1 ? 'btn main' : 'btn';
      button.textContent = name;
      // The index travels as the dialog's returnValue, so the third button closes with "2" and the
      // promise gives 2.
      button.onclick = () => dialog.close(String(index));
      return button;
    }),
  );
  dialog.append(heading, text, row);
  document.body.append(dialog);
  dialog.showModal();
  return new Promise((resolve) => {
    dialog.onclose = () => {
      dialog.remove();
      // The back button and Escape say as little as the first button.
      resolve(Number(dialog.returnValue || 0));
    };
  });
}

interface RatingState {
  uses: number;
  settled: boolean;
}

/** Asks once the app has been used often enough, until the person has answered for good. */
export async function askForRating(
  prompt: RatingPrompt,
  { files, person, windows }: Pick<Device, 'files' | 'person' | 'windows'>,
): Promise<void> {
  const place = `${files.dataDirectory}rating.json`;
  // A file that is missing or can't be parsed starts a fresh count.
  const state = await files
    .readText(place)
    .then((text) => JSON.parse(text) as RatingState)
    .catch(() => ({ uses: 0, settled: false }));
  const keep = (change: Partial<RatingState>) =>
    files.write(place, JSON.stringify(Object.assign(state, change)));

  if (state.settled) return;
  const uses = state.uses + 1;
  // Stored before any question, so closing the app in the middle keeps the count. With a limit of
  // 2, use 1 ends here and use 2 asks.
  await keep({ uses });
  if (uses < prompt.usesUntilPrompt) return;

  const named = (text: string) => text.replaceAll('%@', prompt.appName);
  const likes = await ask(named(prompt.firstQuestion), '', [prompt.noButton, prompt.yesButton]);
  if (likes) {
    const answer = await ask(named(prompt.title), named(prompt.message), [
      prompt.cancelButton,
      prompt.laterButton,
      prompt.rateButton,
    ]);
    // 0 is cancel, 1 later, 2 rate. "Later" starts the count anew; the other two, and Escape as 0,
    // end the questions for good.
    await keep(answer === 1 ? { uses: 0 } : { settled: true });
    if (answer === 2) await person.openStorePage(prompt.storeId);
  } else {
    // Settled before the feedback question, so leaving that one open doesn't bring the first
    // question back.
    await keep({ settled: true });
    const tells = await ask(prompt.feedbackQuestion, '', [prompt.noButton, prompt.yesButton]);
    if (tells) windows.openOutside(`mailto:${prompt.feedbackMail}`);
  }
}
