/** The folder of each launch page in src/players, and the page's address in the site. */
export const launchPages = {
  course: 'assets/SCORM/Launch',
  media: 'assets/SCORM/LaunchMedia',
  h5p: 'assets/SCORM/LaunchH5P',
  preview: 'assets/SCORM/PreviewCourse',
  review: 'assets/SCORM/Review',
  'engine-preview': 'assets/SCORM/PreviewPlomticCourse',
  external: 'assets/SCORM/launchexternal',
  'offline-media': 'assets/LaunchMedia/Launch',
};
