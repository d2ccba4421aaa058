window.lesson = {
  title: 'A desk that suits you',
  hue: 96,
  intro: 'Two minutes for your back, your eyes and your wrists.',
  end: 'Change one thing at your desk right now.',
  pages: [
    {
      title: 'Set it up once',
      text: 'From the floor to the screen.',
      points: ['Feet flat on the floor, knees at a right angle.', 'Elbows at the height of the desk.', 'Upper edge of the screen at eye level, an arm away.'],
    },
  ],
};
