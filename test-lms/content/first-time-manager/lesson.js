window.lesson = {
  title: 'Your first 90 days as a manager',
  hue: 168,
  intro: 'Last month you were one of the team. What changes, what stays, and how to begin.',
  end: 'Plan the first one-to-one talks now, while the ideas are fresh.',
  pages: [
    {
      title: 'Listen first',
      text: 'Spend the first two weeks on questions.',
      points: ['What should never change here?', 'What slows you down?', 'What would you do in my place?'],
    },
    {
      title: 'Agree on how you work together',
      text: 'Say what people can expect from you, and ask what they need.',
      points: ['A half-hour talk with everybody, every two weeks.', 'Decisions in writing, with the reason.', 'Praise in public, criticism in private.'],
    },
    {
      title: 'An old friend in the team keeps missing deadlines. What now?',
      options: ['Let it pass, for the sake of the friendship', 'Talk about it soon, in private, with examples', 'Mention it in the team meeting'],
      right: 1,
      why: 'Being clear early is the kindest way.',
    },
  ],
};
