// Everything that the development server has no file for comes from the test LMS.
const target = `http://localhost:${process.env.LMS_PORT}`;

export default {
  '/api': { target },
  '/Admin': { target },
  '/Courses': { target },
  '/Certificates': { target },
  '/Plomtic_Engine': { target },
  '/assets/client': { target },
  '^/assets/[0-9]+/': { target },
};
