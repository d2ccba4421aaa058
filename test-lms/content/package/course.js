const { lesson } = window;
const byId = (id) => document.getElementById(id);
const questions = lesson.pages.filter((page) => page.options);
const pages = [
  { cover: true, title: lesson.title, text: lesson.intro },
  ...lesson.pages,
  { result: true },
];

document.title = lesson.title;
document.documentElement.style.setProperty('--hue', lesson.hue);
byId('title').textContent = lesson.title;
if (!scorm.connected) {
  byId('notice').hidden = false;
  byId('notice').textContent = 'This course runs outside the learning portal: nothing is recorded.';
}

// Where the learner left off: the page as the location, the answers as suspend data.
let place = Math.min(Number(scorm.get('cmi.core.lesson_location')) || 0, pages.length - 1);
let answers = {};
try {
  answers = JSON.parse(scorm.get('cmi.suspend_data') || '{}').answers ?? {};
} catch {
  // Data of an older version of the course: begin with fresh answers.
}
const wasDone = /^(completed|passed)$/.test(scorm.get('cmi.core.lesson_status'));
if (!wasDone) scorm.set('cmi.core.lesson_status', 'incomplete');
else if (place === pages.length - 1) place = 0;

function element(tag, properties = {}, ...children) {
  const made = Object.assign(document.createElement(tag), properties);
  made.append(...children);
  return made;
}

const isRight = (question) => answers[questions.indexOf(question)] === question.right;

function score() {
  if (questions.length === 0) return 100;
  return Math.round((questions.filter(isRight).length / questions.length) * 100);
}

function answer(question, choice) {
  const number = questions.indexOf(question);
  answers[number] = choice;
  const record = `cmi.interactions.${number}`;
  scorm.set(`${record}.id`, `question-${number + 1}`);
  scorm.set(`${record}.type`, 'choice');
  scorm.set(`${record}.student_response`, choice);
  scorm.set(`${record}.result`, isRight(question) ? 'correct' : 'wrong');
  save();
}

function questionView(page) {
  const given = answers[questions.indexOf(page)];
  const options = page.options.map((option, index) =>
    element(
      'label',
      { className: given !== undefined && index === page.right ? 'right' : '' },
      element('input', {
        type: 'radio',
        name: 'option',
        checked: index === given,
        disabled: given !== undefined,
        onchange: () => {
          answer(page, index);
          show();
        },
      }),
      option,
    ),
  );
  const verdict =
    given === undefined
      ? ''
      : element(
          'p',
          { className: isRight(page) ? 'answer right' : 'answer' },
          `${isRight(page) ? 'Right.' : 'Not quite.'} ${page.why}`,
        );
  return [
    element('fieldset', {}, element('legend', {}, element('h1', {}, page.title)), ...options),
    verdict,
  ];
}

function resultView() {
  const reached = score();
  const passed = reached >= 60;
  scorm.set('cmi.core.score.min', 0);
  scorm.set('cmi.core.score.max', 100);
  scorm.set('cmi.core.score.raw', reached);
  scorm.set('cmi.core.lesson_status', questions.length === 0 ? 'completed' : passed ? 'passed' : 'failed');
  scorm.commit();
  const right = questions.filter(isRight).length;
  return [
    element('p', { className: 'score' }, `${reached} %`),
    element('h1', {}, passed ? 'Well done.' : 'Nearly there.'),
    element(
      'p',
      {},
      right === questions.length
        ? lesson.end
        : `You got ${right} of ${questions.length} questions right. ${passed ? lesson.end : 'Go back, read the pages once more and try again.'}`,
    ),
    passed
      ? ''
      : element('button', { type: 'button', onclick: restart }, 'Start again'),
  ];
}

function restart() {
  answers = {};
  go(-place);
}

function view(page) {
  if (page.result) return resultView();
  if (page.options) return questionView(page);
  if (page.cover) {
    return [
      element('section', { className: 'cover' }, element('h1', {}, page.title), element('p', {}, page.text)),
    ];
  }
  return [
    element('h1', {}, page.title),
    element('p', {}, page.text),
    element('ul', {}, ...(page.points ?? []).map((point) => element('li', {}, point))),
  ];
}

function save() {
  scorm.set('cmi.core.lesson_location', place);
  scorm.set('cmi.suspend_data', JSON.stringify({ answers }));
  scorm.commit();
}

function show() {
  const page = pages[place];
  window.currentPageNo = place + 1;
  window.currentPageObj = page.result ? undefined : { PageId: pageId(place) };
  byId('page').replaceChildren(...view(page));
  byId('place').textContent = `Page ${place + 1} of ${pages.length}`;
  byId('progress').style.width = `${((place + 1) / pages.length) * 100}%`;
  byId('back').disabled = place === 0;
  byId('next').textContent = page.result ? 'Finish' : place === 0 ? 'Start' : 'Next';
  byId('next').disabled = !!page.options && answers[questions.indexOf(page)] === undefined;
}

const pageId = (index) => (pages[index].result ? 'assessment' : `page-${index + 1}`);

/** The course engine also offers a menu of its pages, which the page around it may copy. */
function offerMenu() {
  const menu = element('select', { id: 'debug_menu', ariaLabel: 'Page' });
  for (const [index, page] of pages.entries()) {
    const option = new Option(page.title ?? 'Result', index + 1);
    option.id = pageId(index);
    menu.append(option);
  }
  menu.setAttribute('onchange', 'onDebugMenuSelect()');
  window.onDebugMenuSelect = () => window.loadPageFromMenu(menu.value);
  byId('debug_menu_holder').append(menu);
  window.loadPageFromMenu = (number) => go(number - 1 - place);
}
if (byId('debug_menu_holder')) offerMenu();

function go(by) {
  place += by;
  save();
  show();
  byId('page').focus();
  byId('page').scrollTop = 0;
}

byId('back').onclick = () => go(-1);
byId('next').onclick = () => {
  if (!pages[place].result) {
    go(1);
    return;
  }
  scorm.finish('');
  byId('page').replaceChildren(element('h1', {}, 'You can close this window now.'));
  byId('back').disabled = true;
  byId('next').disabled = true;
};

// Browsers announce the end of a page in different ways; the first one counts.
const leave = () => {
  if (scorm.connected) save();
  scorm.finish('suspend');
};
for (const event of ['beforeunload', 'pagehide', 'unload']) addEventListener(event, leave);

show();
