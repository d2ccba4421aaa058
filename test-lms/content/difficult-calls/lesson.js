window.lesson = {
  title: 'Calm in difficult calls',
  hue: 200,
  intro: 'An angry caller wants two things: to be heard, and to know what happens next.',
  end: 'Try the three steps in your next call.',
  pages: [
    {
      title: 'Hear, name, act',
      text: 'Three steps that turn most calls around.',
      points: [
        'Hear: let the caller finish. Take notes instead of answering.',
        'Name: "You have been without a delivery for a week. That is annoying."',
        'Act: say what you will do, and by when.',
      ],
    },
    {
      title: 'Which sentence helps most?',
      options: ['"Calm down, please."', '"That is not our department."', '"I will find out and call you back before four."'],
      right: 2,
      why: 'It promises an action and a time.',
    },
  ],
};
