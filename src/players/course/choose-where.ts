import { make } from '../shared/elements';

/** Asks a learner who has gone on with the course elsewhere. Settles if they want to go on here. */
export function chooseWhere(): Promise<void> {
  return new Promise((resolve) => {
    const there = make('button', { type: 'button', className: 'btn main' }, 'Go on from there');
    const here = make('button', { type: 'button', className: 'btn' }, 'Go on here');
    const question = make(
      'dialog',
      { className: 'card stack' },
      make('h1', {}, 'You have gone on with this course elsewhere'),
      make('p', {}, 'If you go on here instead, this place and this score take over.'),
      make('div', { className: 'row' }, there, here),
    );
    there.addEventListener('click', () => location.reload());
    here.addEventListener('click', () => {
      question.remove();
      resolve();
    });
    // It needs an answer.
    question.addEventListener('cancel', (event) => event.preventDefault());
    document.body.append(question);
    question.showModal();
  });
}
