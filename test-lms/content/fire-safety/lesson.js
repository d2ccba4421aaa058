window.lesson = {
  title: 'Evacuating a building',
  hue: 14,
  intro: 'What to do in the first three minutes after the alarm, for yourself and for the people around you.',
  end: 'You know your way out. Take a look at the evacuation plan of your floor today.',
  pages: [
    {
      title: 'When the alarm sounds',
      text: 'Most people lose time at the beginning. Three habits save it.',
      points: [
        'Leave at once. Coat, laptop and coffee stay where they are.',
        'Warn the people near you, and look into rooms that you pass.',
        'Close doors behind you, and never lock them.',
      ],
    },
    {
      title: 'The way out',
      text: 'Follow the green signs to the nearest exit that is free of smoke.',
      points: [
        'Take the stairs. A lift may stop between two floors.',
        'In smoke, stay low: the air near the floor is cooler and clearer.',
        'If a door is hot, choose another way.',
      ],
    },
    {
      title: 'Your way is full of smoke. What do you do?',
      options: ['Run through it quickly', 'Take the lift', 'Go back, close the door and take the other way'],
      right: 2,
      why: 'Two breaths of thick smoke can be enough to faint.',
    },
    {
      title: 'At the assembly point',
      text: 'The fire brigade asks one question first: is anybody still inside?',
      points: [
        'Go to the assembly point of your building, even if you are fine.',
        'Report to the warden, who counts.',
        'Return only when the fire brigade says so.',
      ],
    },
    {
      title: 'A colleague wants to fetch a bag. What do you say?',
      options: ['"Be quick."', '"Stay here. I will tell the warden."', '"I will go with you."'],
      right: 1,
      why: 'Nobody goes back in, and the warden knows who is missing.',
    },
    {
      title: 'Who decides that you may go back in?',
      options: ['The fire brigade', 'The alarm, once it stops', 'Your manager'],
      right: 0,
      why: 'An alarm may also stop because its cable has burnt through.',
    },
  ],
};
