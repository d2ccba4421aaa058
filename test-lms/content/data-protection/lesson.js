window.lesson = {
  title: 'Handling personal data',
  hue: 262,
  intro: 'Whose data it is, what you may do with it, and what to do when something goes wrong.',
  end: 'Customers trust you with their data, and now you know how to keep it safe.',
  pages: [
    {
      title: 'What counts as personal data',
      text: 'Everything that tells something about one living person.',
      points: [
        'Name, address, photograph, customer number.',
        'Notes such as "prefers to be called in the evening".',
        'Also what only points to somebody, like the number plate of a car.',
      ],
    },
    {
      title: 'Three questions before you use it',
      text: 'If one answer is no, ask before you go on.',
      points: ['Do I need it for this task?', 'Would the person expect this?', 'Will I delete it when I am done?'],
    },
    {
      title: 'A customer list went to the wrong address. What comes first?',
      options: ['Tell the data protection team at once', 'Ask the recipient to delete it, then forget it', 'Wait and see'],
      right: 0,
      why: 'The law gives us 72 hours, and they begin now.',
    },
    {
      title: 'May you keep an old list "just in case"?',
      options: ['Yes, on an encrypted drive', 'No'],
      right: 1,
      why: 'Data without a purpose has to go.',
    },
  ],
};
