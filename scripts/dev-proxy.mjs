// Everything that the development server has no file for comes from the test LMS.
const target = `http://localhost:${process.env.PORT ?? 4300}`;

export default {
  '/api': { target },
  '/Admin': { target },
  '/Courses': { target },
  '/assets/client': { target },
};
