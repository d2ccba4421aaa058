/** Statements that are true or not; the last answer completes the content with a score. */
H5P.TrueOrNot = class extends H5P.EventDispatcher {
  constructor({ statements }) {
    super();
    this.statements = statements;
    this.right = 0;
  }

  attach($container) {
    this.container = $container.get(0);
    this.container.classList.add('true-or-not');
    this.show(0);
  }

  show(number) {
    const statement = this.statements[number];
    const heading = document.createElement('h1');
    const place = document.createElement('p');
    if (!statement) {
      heading.textContent = `${this.right} of ${number} right`;
      this.container.replaceChildren(heading);
      this.triggerXAPICompleted(this.right, number);
    } else {
      place.textContent = `${number + 1} of ${this.statements.length}`;
      heading.textContent = statement.text;
      const answers = [true, false].map((isTrue) => {
        const button = document.createElement('button');
        button.textContent = isTrue ? 'True' : 'Not true';
        button.onclick = () => {
          if (isTrue === statement.isTrue) this.right += 1;
          this.show(number + 1);
        };
        return button;
      });
      this.container.replaceChildren(place, heading, ...answers);
    }
    this.trigger('resize');
  }
};
